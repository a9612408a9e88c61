import { localized } from '@/core/i18n/localized'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import { TextField } from '@/shared/widgets/TextField'
import AddIcon from '~icons/ic/outline-add-photo-alternate'
import RemoveIcon from '~icons/ic/round-close'
import { Card } from '../amount/Card'
import { PictureButton } from './PictureButton'
import styles from './ProofCard.module.css'
import { rechargeTexts as texts } from './rechargeTexts'
import type { useProof } from './useProof'

interface Props {
  proof: ReturnType<typeof useProof>
  note: string
  onNote: (note: string) => void
}

/** What helps whoever has to find the payment. */
export function ProofCard({ proof, note, onNote }: Props) {
  return (
    <Card title={localized(texts.proof)}>
      {proof.url ? (
        <div className={styles.picture}>
          <PictureButton source={proof.url} name={localized(texts.proof)} />
          <IconButton
            className={styles.remove}
            icon={<RemoveIcon />}
            label={localized(texts.remove)}
            onClick={proof.remove}
          />
        </div>
      ) : (
        <button
          type="button"
          className={styles.add}
          disabled={proof.isUploading}
          onClick={() => void proof.pick()}
        >
          {proof.isUploading ? <Spinner /> : <AddIcon />}
          {localized(texts.upload)}
          <small>{localized(texts.formats)}</small>
        </button>
      )}
      <TextField
        aria-label={localized(texts.note)}
        placeholder={localized(texts.note)}
        value={note}
        onChange={onNote}
      />
    </Card>
  )
}
