import { loadOnDemand } from '#core/lib/loadOnDemand.ts';

/** Loads the typefaces, which would hold up a page's first picture. If they fail, the browser's own stay. */
export const loadFonts = () => loadOnDemand(() => import('./fonts.css')).catch(() => undefined);
