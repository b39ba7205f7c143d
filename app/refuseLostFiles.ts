import { containsFiles } from '#core/lib/files.ts';

/** Where nothing takes a file, the browser would open it in place of the page or in a tab of its own. */
function refuse(event: DragEvent): void {
  if (!containsFiles(event)) return;
  if (event.type === 'dragenter') coverFrames();
  if (event.defaultPrevented) return;
  event.preventDefault();
  event.dataTransfer!.dropEffect = 'none';
}

/** A page within ours gets the events of what is dragged over it, and we get none: until then the pointer passes through. */
function coverFrames(): void {
  setPointerOfFrames('none');
  window.addEventListener('pointermove', uncoverFrames, { once: true }); // there is none during a drag
}

const uncoverFrames = () => setPointerOfFrames('');

function setPointerOfFrames(pointerEvents: 'none' | ''): void {
  for (const frame of document.querySelectorAll('iframe')) frame.style.pointerEvents = pointerEvents;
}

window.addEventListener('dragenter', refuse); // the last word when something new has come under a still pointer
window.addEventListener('dragover', refuse);
window.addEventListener('drop', refuse);
