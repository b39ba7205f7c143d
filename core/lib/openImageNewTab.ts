/**
 * Opens a blank window and builds a page in it that shows one picture, provided that the address
 * resolves to one of these schemes.
 */
const SAFE_ADDRESS = /^(https?:|blob:|data:image\/)/;

/** Shows a picture alone in a new window. */
export function openImageNewTab(address: string): void {
  if (!URL.canParse(address, location.href)) return;
  // The resolved address is tested, not the text given: a relative one has no scheme until it
  // takes that of the page.
  const { href } = new URL(address, location.href);
  if (!SAFE_ADDRESS.test(href)) return;
  const view = window.open('', '_blank');
  if (!view) {
    console.warn('Failed to open new window. Please check your popup blocker settings.');
    return;
  }
  const image = view.document.createElement('img');
  image.src = href;
  image.style.cssText = 'max-width: 100%; max-height: 100%';
  view.document.title = 'Image View';
  view.document.body.style.cssText =
    'margin: 0; height: 100vh; display: flex; align-items: center; justify-content: center; background: black';
  view.document.body.replaceChildren(image);
}
