export default () => ({
  openDevTools: true,
  openAppMenu: true,
  jobs: { messageLog: true },
  /** The development server, with hot reload. */
  remoteUrl: { enable: Boolean(process.env.DEV_SERVER), url: process.env.DEV_SERVER ?? '' },
})
