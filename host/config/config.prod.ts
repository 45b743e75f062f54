/**
 * Replaces the default settings when the environment is "prod", switching off developer tools,
 * menu and message log.
 */
export default () => ({ openDevTools: false, openAppMenu: false, jobs: { messageLog: false } })
