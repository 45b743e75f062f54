import type { Client } from './client'

export const uploadPath = '/lh-comp/uws/ent/upload/img/single'

/** Gives the page the sign-in of a sample account, without its screen. */
export async function signIn({ server, page }: Client): Promise<void> {
  const data = { loginCode: '13800000001', loginPwd: server.service.settings.samplePassword }
  const reply = await fetch(`${server.address}/lh-usrctr/pws/usrctr/pwd_loginflow/do_login`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ data }),
  })
  const { data: { token } } = await reply.json() as { data: { token: string } }
  await page.evaluate(data => localStorage.setItem('luhe-vuru_token', JSON.stringify({ data })), token)
}

export const file = (name: string, content: number | Buffer = 10) =>
  ({ name, mimeType: '', buffer: typeof content === 'number' ? Buffer.alloc(content) : content })
