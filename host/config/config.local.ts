export default () => ({ openDevTools: true, openAppMenu: true, jobs: { messageLog: true } })
