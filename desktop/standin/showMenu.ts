import type { MenuItem } from '../host/platform.ts';
import { type DevTools, quietly } from './devTools.ts';

export interface Point {
  readonly x: number;
  readonly y: number;
}

const ROLES: Readonly<Record<string, string>> = { cut: 'Cut', copy: 'Copy', paste: 'Paste', selectAll: 'Select All' };

/** Shows a menu over a page and does what is chosen. Chromium shows none but its own, so the page draws it. */
export async function showMenu(devTools: DevTools, items: readonly MenuItem[], at: Point): Promise<void> {
  const labels = items.map(({ label, role = '' }) => label ?? ROLES[role] ?? '');
  const { result } = await devTools.send('Runtime.evaluate', {
    expression: `(${drawMenu})(${JSON.stringify(labels)}, ${at.x}, ${at.y})`,
    awaitPromise: true,
    returnByValue: true,
  });
  const chosen = items[result.value as number];
  if (chosen?.role) quietly(devTools.send('Input.dispatchKeyEvent', { type: 'keyDown', commands: [chosen.role] }));
  else chosen?.click?.();
}

/** Gives the number of the chosen item, or -1. It is sent as text, so it can use nothing from outside its braces. */
function drawMenu(labels: readonly string[], x: number, y: number): Promise<number> {
  return new Promise((choose) => {
    const menu = document.createElement('div');
    const closing = new AbortController();
    const end = (chosen: number) => {
      closing.abort();
      menu.remove();
      choose(chosen);
    };
    menu.role = 'menu';
    menu.popover = 'manual'; // over everything else
    menu.style.cssText = 'inset: auto; margin: 0; padding: 4px; border: 1px solid #bbb; background: #fff; color: #222';
    for (const [at, label] of labels.entries()) {
      const item = menu.appendChild(document.createElement(label ? 'button' : 'hr'));
      if (!label) continue;
      item.role = 'menuitem';
      item.textContent = label;
      item.style.cssText = 'display: block; width: 100%; padding: 4px 12px; text-align: left; font: 13px sans-serif';
      item.addEventListener('click', () => end(at));
    }
    document.body.append(menu);
    menu.showPopover();
    menu.style.left = `${Math.min(x, innerWidth - menu.offsetWidth)}px`;
    menu.style.top = `${Math.min(y, innerHeight - menu.offsetHeight)}px`;

    const { signal } = closing;
    menu.addEventListener('pointerdown', (event) => event.stopPropagation());
    menu.addEventListener('mousedown', (event) => event.preventDefault()); // the page keeps its focus and selection
    addEventListener('pointerdown', () => end(-1), { signal });
    addEventListener('keydown', ({ key }) => key === 'Escape' && end(-1), { signal });
    addEventListener('blur', () => end(-1), { signal });
  });
}
