const SHOWN =
  'position:fixed;left:50%;top:25%;transform:translate(-50%,-50%);z-index:9999;width:640px;height:360px';
const HIDDEN =
  'position:absolute;left:-9999px;top:-9999px;opacity:0;pointer-events:none;width:1px;height:1px';

export type VideoReports = Partial<Record<keyof HTMLMediaElementEventMap, () => void>>;

/** A muted video element that decodes one address. After `close` it reports nothing and has left the page. */
export function openVideo(
  address: string,
  look: { isShown: boolean; isAttached: boolean },
  reports: VideoReports,
) {
  const video = document.createElement('video');
  video.style.cssText = `display:block;${look.isShown ? SHOWN : HIDDEN}`;
  Object.assign(video, { controls: look.isShown, crossOrigin: 'anonymous', muted: true, preload: 'auto' });
  // Without these, phones play it in their own full-screen player.
  video.setAttribute('playsinline', 'true');
  video.setAttribute('x5-video-player-type', 'true');
  for (const [name, report] of Object.entries(reports)) video.addEventListener(name, report);
  if (look.isAttached) document.body.append(video);
  video.src = address;
  video.load();

  const close = () => {
    for (const [name, report] of Object.entries(reports)) video.removeEventListener(name, report);
    video.pause();
    // Only loading nothing frees the decoder.
    video.removeAttribute('src');
    video.load();
    video.remove();
  };
  return { video, close };
}
