/*
 * Checks the dialog that offers an update of the desktop client. `publish` writes a release and
 * its manifest into the desktop's folder, `offer` puts the version into the store, and a reload
 * makes the page notice it. The second test deletes the release that the first one has published,
 * so it relies on the first having run.
 */
import { createHash } from 'node:crypto'
import { rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { forFile } from '../support/client'
import { openDesktop } from '../support/desktop'

const desktop = await forFile(openDesktop())
await desktop.page.getByRole('button', { name: '登录', exact: true }).waitFor()

const dialog = () => desktop.page.locator('.update-dialog')
const button = (name: string) => dialog().getByRole('button', { name })
const file = (name: string) => join(desktop.home, 'service', 'updates', name)

function offer(forced: boolean) {
  const { store, transaction } = desktop.server.service
  transaction(() => store.clientVersions.put({ vsCode: '9.0.0', vsDesc: '<p>找项目更快</p>', forced }))
}

function publish(release: Buffer) {
  // Hash and size come from the same bytes that are written as the release, so manifest and file
  // agree.
  const sha512 = createHash('sha512').update(release).digest('base64')
  writeFileSync(file('vuru.AppImage'), release)
  writeFileSync(file('latest-linux.yml'), `version: 9.0.0\nfiles:\n  - url: vuru.AppImage\n    sha512: ${sha512}\n    size: ${release.length}\n`)
}

it('offers an update of the client, which the user can put off', async () => {
  publish(Buffer.alloc(8 * 1024 ** 2, 'new'))
  offer(false)
  await desktop.page.evaluate('location.reload()')
  await dialog().getByText('发现最新版本 V9.0.0').waitFor()
  await dialog().getByText('找项目更快').waitFor()
  await button('下次提醒我').click()
  await dialog().waitFor({ state: 'hidden' })
})

it('lets nobody put off a forced update, and downloads it again after a failure', async () => {
  offer(true)
  await desktop.page.evaluate('location.reload()')
  await button('立即更新').waitFor()
  // A single button means there is no way to decline. Neither Escape nor a click in the corner may
  // close the dialog, as the next steps still need it.
  expect(await dialog().getByRole('button').count()).toBe(1)
  await desktop.page.keyboard.press('Escape')
  await desktop.page.mouse.click(5, 5)

  // The manifest still names the file, so the download fails and an alert shows. Once the file is
  // back, the same button must work.
  rmSync(file('vuru.AppImage'))
  await button('立即更新').click()
  await dialog().getByRole('alert').waitFor()
  publish(Buffer.alloc(8 * 1024 ** 2, 'new'))
  await button('立即更新').click()
  await dialog().waitFor({ state: 'hidden' })
})
