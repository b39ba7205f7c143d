import type { Places } from '#core/navigation/usePlaces.ts';
import { dialogs } from './dialogs.ts';
import { drawers } from './drawers.ts';
import { routeAt } from './routeAt.ts';
import { views } from './views.ts';

/** What the tables of this build hold. */
export const places: Places = {
  hasPage: (path) => routeAt(path).path !== '*',
  hasView: (type) => type in views,
  hasDrawer: (id) => id in drawers,
  hasDialog: (name) => name in dialogs,
};
