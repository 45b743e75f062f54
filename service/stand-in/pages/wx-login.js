/* The widget of WeChat's open platform: draws its page into the element that the caller names. */
{
  const { origin } = new URL(document.currentScript.src)

  window.WxLogin = class {
    constructor({ id, ...options }) {
      const frame = document.createElement('iframe')
      frame.src = `${origin}/stand-in/wechat?${new URLSearchParams(options)}`
      frame.width = 300
      frame.height = 400
      frame.style.border = 0
      document.getElementById(id).replaceChildren(frame)
    }
  }
}
