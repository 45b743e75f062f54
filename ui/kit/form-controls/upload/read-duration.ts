/** How long a video is, in whole seconds. Says nothing of a file that can't be read. */
export function readDuration(file: File, tell: (seconds: number) => void): void {
  const video = document.createElement('video')
  video.preload = 'metadata'
  video.onloadedmetadata = () => {
    URL.revokeObjectURL(video.src)
    tell(Math.ceil(video.duration))
  }
  video.onerror = () => URL.revokeObjectURL(video.src)
  video.src = URL.createObjectURL(file)
}
