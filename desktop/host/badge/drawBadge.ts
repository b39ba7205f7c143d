import { contoursOf, coverage, type Contour } from './coverage.ts';
import { encodePng } from './encodePng.ts';
import { FIGURE_HEIGHT, FIGURES, UNITS } from './figures.ts';

/** Of the picture, in pixels. */
const SIDE = 128;
const CENTRE = SIDE / 2;
const RED = [207, 34, 80] as const;
const WHITE = 255;

/** A PNG of a red disc with a number in white. A number that is too long for it is cut off. */
export function drawBadge(count: number, fontSize: number): Buffer {
  const inNumber = coverage(outlineOf(count, fontSize), SIDE);
  const pixels = Buffer.alloc(SIDE * SIDE * 4);
  inNumber.forEach((white, at) => {
    const fromCentre = Math.hypot((at % SIDE) + 0.5 - CENTRE, Math.floor(at / SIDE) + 0.5 - CENTRE);
    const red = Math.min(Math.max(CENTRE + 0.5 - fromCentre, 0), 1) * (1 - white);
    const opacity = white + red;
    if (opacity === 0) return;
    const colour = RED.map((value) => (white * WHITE + red * value) / opacity);
    pixels.set([...colour, opacity * 255].map(Math.round), at * 4);
  });
  return encodePng(pixels, SIDE);
}

/** The number's figures side by side, in the middle of the picture. */
function outlineOf(count: number, fontSize: number): Contour[] {
  const figures = [...String(count)].flatMap((figure) => FIGURES[Number(figure)] ?? []);
  const scale = fontSize / UNITS;
  const baseline = CENTRE + (FIGURE_HEIGHT * scale) / 2;
  let left = CENTRE - (figures.reduce((sum, { width }) => sum + width, 0) * scale) / 2;
  return figures.flatMap(({ outline, width }) => {
    const start = left;
    left += width * scale;
    return contoursOf(outline).map((contour) => contour.map(([x, y]) => [start + x * scale, baseline - y * scale]));
  });
}
