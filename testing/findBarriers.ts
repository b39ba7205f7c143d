import axe from 'axe-core';
import type { Locator, Page } from 'playwright-core';

/** Whose colours are fixed: people and clients choose theirs, and the text on it is dark or white. */
const FIXED_COLOURS = '.tlm-avatar, .tlm-project, .tlm-link-chip';

/** What keeps somebody from reading or using the page, or the parts of it that are named, by rule and element. */
export async function findBarriers(page: Page, ...parts: readonly Locator[]): Promise<string[]> {
  await page.evaluate(axe.source);
  const elements = await Promise.all(
    (parts.length > 0 ? parts : [page.locator('html')]).map((part) => part.elementHandle()),
  );
  return page.evaluate(
    async ([fixedColours, include]) => {
      // Menus stand at the end of the page, outside its landmarks: their buttons lead to them.
      const { violations } = await window.axe.run(
        { include },
        { rules: { region: { enabled: false } }, resultTypes: ['violations'] }, // naming what is right takes longest
      );
      return violations.flatMap(({ id, nodes }) =>
        nodes
          .filter(
            ({ target }) => id !== 'color-contrast' || !document.querySelector(`${target[0]}`)?.closest(fixedColours),
          )
          .map(({ target, failureSummary }) => `${id}: ${target.join(' ')}: ${failureSummary}`),
      );
    },
    [FIXED_COLOURS, elements] as const,
  );
}

declare global {
  interface Window {
    readonly axe: typeof axe;
  }
}
