import { containsFiles } from '#core/lib/files.ts';

/** Where nothing takes a file, the browser would open it in place of the page or in a tab of its own. */
function refuse(event: DragEvent): void {
  if (event.defaultPrevented || !containsFiles(event)) return;
  event.preventDefault();
  event.dataTransfer!.dropEffect = 'none';
}

// The window hears of a drag after all that may take it.
window.addEventListener('dragenter', refuse); // the last word when something new has come under a still pointer
window.addEventListener('dragover', refuse);
window.addEventListener('drop', refuse);
