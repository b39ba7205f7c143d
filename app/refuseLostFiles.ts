import { containsFiles } from '#core/lib/files.ts';

/** Where nothing takes a file, the browser would open it in place of the page or in a tab of its own. */
function refuse(event: DragEvent): void {
  if (!containsFiles(event)) return;
  if (event.type === 'dragenter') coverFrames();
  if (event.defaultPrevented) return;
  event.preventDefault();
  event.dataTransfer!.dropEffect = 'none';
}

/** What is dragged over another page within ours is not heard of here, so the pointer passes through those. */
function coverFrames(): void {
  const frames = document.querySelectorAll('iframe');
  for (const frame of frames) frame.style.pointerEvents = 'none';
  const uncover = () => frames.forEach((frame) => (frame.style.pointerEvents = ''));
  window.addEventListener('pointermove', uncover, { once: true }); // there is none during a drag
}

window.addEventListener('dragenter', refuse); // the last word when something new has come under a still pointer
window.addEventListener('dragover', refuse);
window.addEventListener('drop', refuse);
