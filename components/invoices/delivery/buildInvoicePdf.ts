import './paper.css';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { PAGE } from './findPageBreaks.ts';
import { splitPages } from './splitPages.ts';

/** Dots for each pixel of the screen: 192 for an inch of paper. */
const SCALE = (2 * 740) / PAGE.width;

const OPTIONS = {
  margin: 10,
  image: { type: 'jpeg', quality: 0.98 },
  // Both take each page for the first one.
  enableLinks: false,
  pagebreak: { mode: [] },
  html2canvas: {
    scale: SCALE,
    useCORS: true,
    logging: false,
    /** It copies the whole page, whatever it is to draw. */
    ignoreElements: ({ parentElement, className }: Element) =>
      parentElement === document.body && className !== 'html2pdf__overlay',
    onclone: (page: Document) => page.body.classList.add('tlm-paper'),
  },
  jsPDF: { unit: 'mm', format: 'letter', orientation: 'portrait' },
} as const;

/** Draws a copy of an invoice's document as a PDF on letter paper. */
export async function buildInvoicePdf(copy: HTMLElement): Promise<Blob> {
  const { default: html2pdf } = await loadOnDemand(() => import('html2pdf.js'));
  const pages = splitPages(copy);
  const pdf = html2pdf().set(OPTIONS);
  // One after the other: no browser draws a picture that is as long as a long invoice.
  for (const [at, page] of pages.entries()) {
    if (at > 0) await pdf.get('pdf', (file: { addPage: () => void }) => file.addPage());
    await pdf.from(page).toContainer().toCanvas().toPdf();
  }
  return (await pdf.outputPdf('blob')) as Blob;
}
