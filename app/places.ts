import { matchPath } from 'react-router';
import type { Places } from '#core/navigation/usePlaces.ts';
import { dialogs } from './dialogs.ts';
import { drawers } from './drawers.ts';
import { routes } from './routes.ts';
import { views } from './views.ts';

// The header alone asks for two dozen paths each time it is drawn, and the router's own matching is slow.
const paths = new Set(routes.map(({ path }) => path));
const patterns = [...paths].filter((path) => path.includes(':'));

/** What the tables of this build hold. */
export const places: Places = {
  hasPage: (path) => paths.has(path) || patterns.some((pattern) => matchPath(pattern, path)),
  hasView: (type) => type in views,
  hasDrawer: (id) => id in drawers,
  hasDialog: (name) => name in dialogs,
};
