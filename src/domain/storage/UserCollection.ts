import { Collection } from './Collection'
import { exchangeRows } from './exchangeRows'
import type { UserModel } from './models/UserModel'

export class UserCollection extends Collection<UserModel> {
  async contacts(): Promise<UserModel[]> {
    return (await this.all()).filter((user) => user.isContact)
  }

  /** Puts these rows in the place of all contacts; other users stay. */
  replaceContacts(rows: readonly UserModel[]): Promise<void> {
    return this.run('rw', async () => exchangeRows(this, await this.contacts(), rows))
  }
}
