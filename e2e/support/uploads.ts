export const uploadPath = '/lh-comp/uws/ent/upload/img/single'

export const file = (name: string, content: number | Buffer = 10) =>
  ({ name, mimeType: '', buffer: typeof content === 'number' ? Buffer.alloc(content) : content })
