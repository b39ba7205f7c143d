import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Display, Rect } from '../platform.ts';

type Size = Pick<Rect, 'width' | 'height'>;

const KEY = 'window-state';

/** Where a window was when it was last closed. A file that cannot be read counts as none, and the next close mends it. */
export function readPlace(file: string): Partial<Rect> | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))[KEY];
  } catch {
    return undefined;
  }
}

export function savePlace(file: string, place: Rect): void {
  try {
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, JSON.stringify({ [KEY]: place }));
  } catch (error) {
    console.warn('[Background] The place of the window could not be saved:', error); // no reason to keep it open
  }
}

/** The saved place if it still lies wholly on one display, else the middle of the primary one. */
export function choosePlace(
  saved: Partial<Rect> | undefined,
  { width, height }: Size,
  displays: readonly Display[],
  primary: Display,
): Rect {
  if (isWhole(saved)) {
    const display = displays.find(({ bounds }) => isInside(saved, bounds));
    if (display) return withTopInReach(saved, display);
  }
  const { bounds } = primary;
  const x = bounds.x + Math.round((bounds.width - width) / 2);
  const y = bounds.y + Math.round((bounds.height - height) / 2);
  return withTopInReach({ x, y, width, height }, primary);
}

/** Whoever cannot reach a window's title bar cannot move it either. */
function withTopInReach(place: Rect, { workArea }: Display): Rect {
  return { ...place, y: Math.max(place.y, workArea.y) };
}

function isWhole(place: Partial<Rect> | undefined): place is Rect {
  return [place?.x, place?.y, place?.width, place?.height].every(Number.isInteger);
}

function isInside(place: Rect, display: Rect): boolean {
  return (
    place.x >= display.x &&
    place.y >= display.y &&
    place.x + place.width <= display.x + display.width &&
    place.y + place.height <= display.y + display.height
  );
}
