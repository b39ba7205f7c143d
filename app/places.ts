import { matchRoutes } from 'react-router';
import type { Places } from '#core/navigation/usePlaces.ts';
import { dialogs } from './dialogs.ts';
import { drawers } from './drawers.ts';
import { routes } from './routes.ts';
import { views } from './views.ts';

const pages = routes.filter(({ path }) => path !== '*').map(({ path }) => ({ path }));

/** What the tables of this build hold. */
export const places: Places = {
  hasPage: (path) => matchRoutes(pages, path) !== null,
  hasView: (type) => type in views,
  hasDrawer: (id) => id in drawers,
  hasDialog: (name) => name in dialogs,
};
