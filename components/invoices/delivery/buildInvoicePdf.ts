import './paper.css';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadFonts } from '#ui/brand/loadFonts.ts';
import { PAGE } from './findPageBreaks.ts';
import { splitPages } from './splitPages.ts';
import { takeInImages } from './takeInImages.ts';
import { waitForImages } from './waitForImages.ts';

const SCALE = 2;

const HTML2CANVAS = {
  scale: SCALE,
  useCORS: true,
  logging: false,
  /** It copies the whole page, whatever it is to draw. */
  ignoreElements: ({ parentElement, className }: Element) =>
    parentElement === document.body && className !== 'html2pdf__overlay',
};

const OPTIONS = {
  margin: 10,
  image: { type: 'jpeg', quality: 0.98 },
  // Both take each page for the first one.
  enableLinks: false,
  pagebreak: { mode: [] },
  jsPDF: { unit: 'mm', format: 'letter', orientation: 'portrait' },
} as const;

/** Draws a copy of an invoice's document as a PDF on letter paper. */
export async function buildInvoicePdf(copy: HTMLElement): Promise<Blob> {
  const [{ default: html2pdf }] = await Promise.all([
    loadOnDemand(() => import('html2pdf.js')),
    takeInImages(copy),
    loadFonts(),
  ]);
  await Promise.all([document.fonts.ready, waitForImages(copy)]);
  const pdf = html2pdf().set(OPTIONS);
  // One by one: no browser draws a picture that is as long as a long invoice.
  for (const [at, page] of splitPages(copy).entries()) {
    if (at > 0) await pdf.get('pdf', (file: { addPage: () => void }) => file.addPage());
    await pdf
      .set({ html2canvas: { ...HTML2CANVAS, canvas: emptyPage() } })
      .from(page)
      .toContainer()
      .toCanvas()
      .toPdf();
  }
  return (await pdf.outputPdf('blob')) as Blob;
}

/** By itself, it would round the width of each letter, and words would run into each other. */
function emptyPage(): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = SCALE * PAGE.width;
  canvas.height = SCALE * PAGE.height;
  canvas.getContext('2d')!.textRendering = 'geometricPrecision';
  return canvas;
}
