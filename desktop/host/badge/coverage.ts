export type Point = readonly [x: number, y: number];
/** A closed line of straight pieces. */
export type Contour = readonly Point[];

/** Straight pieces in place of each curve. */
const PIECES = 8;
/** Lines looked at in each row of pixels. */
const LINES = 8;

/** Reads SVG path data that holds only M, L, Q and Z. */
export function contoursOf(path: string): Contour[] {
  const parts = path.split('Z').slice(0, -1);
  return parts.map((part) => {
    const contour: Point[] = [];
    for (const [, command, values] of part.matchAll(/([MLQ])([^MLQ]+)/g)) {
      const [x = 0, y = 0, endX = 0, endY = 0] = values!.split(' ').map(Number);
      if (command === 'Q') contour.push(...curve(contour.at(-1)!, [x, y], [endX, endY]));
      else contour.push([x, y]);
    }
    return contour;
  });
}

/** Points on a quadratic curve, without its start. */
function curve(start: Point, control: Point, end: Point): Point[] {
  return Array.from({ length: PIECES }, (_, at) => {
    const done = (at + 1) / PIECES;
    const along = (axis: 0 | 1) =>
      (1 - done) ** 2 * start[axis] + 2 * done * (1 - done) * control[axis] + done ** 2 * end[axis];
    return [along(0), along(1)];
  });
}

/** How much of each pixel of a square picture lies within the contours: 0 to 1, row by row. A contour in another is a hole. */
export function coverage(contours: readonly Contour[], side: number): Float32Array {
  const covered = new Float32Array(side * side);
  crossings(contours, side * LINES).forEach((edges, line) => {
    const row = Math.floor(line / LINES) * side;
    edges.sort((one, other) => one - other);
    for (let at = 0; at < edges.length; at += 2) {
      const from = Math.max(edges[at]!, 0);
      const to = Math.min(edges[at + 1]!, side);
      for (let x = Math.floor(from); x < to; x++) {
        covered[row + x]! += (Math.min(to, x + 1) - Math.max(from, x)) / LINES;
      }
    }
  });
  return covered;
}

/** Where the contours cross each line. */
function crossings(contours: readonly Contour[], lines: number): number[][] {
  const found: number[][] = Array.from({ length: lines }, () => []);
  for (const contour of contours) {
    contour.forEach(([x, y], at) => {
      const [nextX, nextY] = contour[(at + 1) % contour.length]!;
      const [top, bottom] = [Math.min(y, nextY), Math.max(y, nextY)].map((edge) => Math.ceil(edge * LINES - 0.5));
      for (let line = top!; line < bottom!; line++) {
        const done = ((line + 0.5) / LINES - y) / (nextY - y);
        found[line]?.push(x + done * (nextX - x));
      }
    });
  }
  return found;
}
