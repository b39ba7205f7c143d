import { loadFonts } from '#ui/brand/loadFonts.ts';
import { copyPaper } from './copyPaper.ts';
import { waitForImages } from './waitForImages.ts';

/** Safari prints the whole page, whichever frame it is asked to print. */
const isSafari = (userAgent: string) => /^((?!chrome|android).)*safari/i.test(userAgent);

/** Prints an invoice's document alone, from a frame of its own: what else is open would be hidden or lie over it. */
export async function printInvoice(paper: HTMLElement, title: string): Promise<void> {
  const frame = document.createElement('iframe');
  try {
    frame.style.cssText = 'position: fixed; left: -9999px; top: 0; width: 800px; height: 1058px; border: 0';
    frame.ariaHidden = 'true';
    frame.srcdoc = '<!doctype html>'; // without it, tables would ignore the size of the text around them
    const isReady = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
    document.body.append(frame);
    await isReady;
    const page = frame.contentDocument!;
    page.title = title;
    page.body.className = 'tlm-paper';
    page.body.append(copyPaper(paper));
    await loadStyles(page);
    await Promise.all([page.fonts.ready, waitForImages(page.body)]);

    frame.contentWindow!.addEventListener('afterprint', () => frame.remove());
    if (isSafari(navigator.userAgent)) page.execCommand('print');
    else frame.contentWindow!.print();
  } catch (error) {
    console.error('Printing failed:', error);
    frame.remove();
  }
}

/** Gives a frame the styles of this page. */
async function loadStyles(page: Document): Promise<void> {
  await loadFonts();
  const styles = [...document.querySelectorAll<HTMLElement>('link[rel=stylesheet], head > style')];
  const copies = styles.map((style) => page.importNode(style, true));
  const loads = copies
    .filter((copy) => copy.matches('link'))
    .map((copy) => new Promise((resolve) => (copy.onload = copy.onerror = resolve)));
  page.head.append(...copies);
  await Promise.all(loads);
}
