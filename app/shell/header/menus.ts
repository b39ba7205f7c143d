import { loadOnDemand } from '#core/lib/loadOnDemand.ts';

const loadPanels = () => loadOnDemand(() => import('./menuPanels.ts'));

/** What the menus of the header open. It loads after the page: at first the bar shows only their buttons. */
export const menus = {
  account: () => loadPanels().then(({ AccountPanel }) => ({ default: AccountPanel })),
  compact: () => loadPanels().then(({ CompactPanel }) => ({ default: CompactPanel })),
  help: () => loadPanels().then(({ HelpPanel }) => ({ default: HelpPanel })),
  navGroup: () => loadPanels().then(({ NavGroupPanel }) => ({ default: NavGroupPanel })),
};
