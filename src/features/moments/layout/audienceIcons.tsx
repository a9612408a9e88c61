import type { ReactNode } from 'react'
import type { MomentVisibility } from '@/domain/moments/Moment'
import LockIcon from '~icons/ic/outline-lock'
import PeopleIcon from '~icons/ic/outline-people'
import PersonIcon from '~icons/ic/outline-person'
import WorldIcon from '~icons/ic/outline-public'

export const audienceIcons: Readonly<Record<MomentVisibility, ReactNode>> = {
  public: <WorldIcon />,
  contacts: <PeopleIcon />,
  selected: <PersonIcon />,
  private: <LockIcon />,
}
