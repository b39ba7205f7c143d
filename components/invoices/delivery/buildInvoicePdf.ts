import './paper.css';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { splitPages } from './splitPages.ts';
import { takeInImages } from './takeInImages.ts';
import { waitForImages } from './waitForImages.ts';

/** So many pages are drawn together. No browser draws a picture that is as long as a long invoice. */
const AT_ONCE = 4;

const OPTIONS = {
  margin: 10,
  image: { type: 'jpeg', quality: 0.98 },
  // Both take each page for the first one.
  enableLinks: false,
  pagebreak: { mode: [] },
  html2canvas: {
    scale: 2,
    useCORS: true,
    logging: false,
    /** It copies the whole page, whatever it is to draw. */
    ignoreElements: ({ parentElement, className }: Element) =>
      parentElement === document.body && className !== 'html2pdf__overlay',
  },
  jsPDF: { unit: 'mm', format: 'letter', orientation: 'portrait' },
} as const;

/** Draws a copy of an invoice's document as a PDF on letter paper. */
export async function buildInvoicePdf(copy: HTMLElement): Promise<Blob> {
  const [{ default: html2pdf }] = await Promise.all([loadOnDemand(() => import('html2pdf.js')), takeInImages(copy)]);
  await waitForImages(copy);
  const pages = splitPages(copy);
  const pdf = html2pdf().set(OPTIONS);
  for (let at = 0; at < pages.length; at += AT_ONCE) {
    const sheet = document.createElement('div');
    sheet.className = 'tlm-paper is-drawn';
    sheet.append(...pages.slice(at, at + AT_ONCE));
    if (at > 0) await pdf.get('pdf', (file: { addPage: () => void }) => file.addPage());
    await pdf.from(sheet).toContainer().toCanvas().toPdf();
  }
  return (await pdf.outputPdf('blob')) as Blob;
}
