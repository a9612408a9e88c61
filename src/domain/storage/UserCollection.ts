import { Collection } from './Collection'
import type { UserModel } from './models/UserModel'

export class UserCollection extends Collection<UserModel> {
  async contacts(): Promise<UserModel[]> {
    return (await this.all()).filter((user) => user.isContact)
  }

  /** Puts these rows in the place of all contacts; other users stay. */
  async replaceContacts(rows: readonly UserModel[]): Promise<void> {
    await this.run('rw', async () => {
      await this.delete((await this.contacts()).map(({ id }) => id))
      await this.put(rows)
    })
  }
}
