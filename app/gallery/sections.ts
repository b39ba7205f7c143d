/*
 * Turns a table of titles and loaders into the list that the gallery page uses for its links,
 * addresses and content. The order of the table is the order on the page. A section's code is
 * fetched when its component is first rendered, so opening one section does not load the others.
 */
import { lazy, type ComponentType } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';

/** What every section is given. */
export interface SectionProps {
  /**
   * The theme comes in as a prop from the page, and sections that need it hand it to their sample
   * store. A section that takes no props at all, such as the toasts, still fits the type.
   */
  readonly isDark: boolean;
}

/**
 * The shape that React's lazy expects: a promise of a module whose default export is the
 * component. A section file without a default export therefore fails type checking in the table
 * below.
 */
type SectionModule = Promise<{ readonly default: ComponentType<SectionProps> }>;

/** The address of a section is its title in lower case, with hyphens: /gallery/confirm-dialogs. */
const TABLE: readonly (readonly [title: string, load: () => SectionModule])[] = [
  ['Colours and type', () => loadOnDemand(() => import('./ColoursAndType.tsx'))],
  ['Buttons', () => loadOnDemand(() => import('./Buttons.tsx'))],
  ['Fields', () => loadOnDemand(() => import('./Fields.tsx'))],
  ['Editable cells', () => loadOnDemand(() => import('./EditableCells.tsx'))],
  ['Colour picker', () => loadOnDemand(() => import('./ColorPickers.tsx'))],
  ['Saved form', () => loadOnDemand(() => import('./SavedForm.tsx'))],
  ['Data colours', () => loadOnDemand(() => import('./DataColours.tsx'))],
  ['Avatars', () => loadOnDemand(() => import('./Avatars.tsx'))],
  ['Member picker', () => loadOnDemand(() => import('./MemberPickers.tsx'))],
  ['Badges', () => loadOnDemand(() => import('./Badges.tsx'))],
  ['Menus', () => loadOnDemand(() => import('./Menus.tsx'))],
  ['Search picker', () => loadOnDemand(() => import('./SearchPickers.tsx'))],
  ['Status menu', () => loadOnDemand(() => import('./StatusMenu.tsx'))],
  ['Projects', () => loadOnDemand(() => import('./Projects.tsx'))],
  ['Task titles', () => loadOnDemand(() => import('./TaskTitles.tsx'))],
  ['Commitments', () => loadOnDemand(() => import('./Commitments.tsx'))],
  ['Clients', () => loadOnDemand(() => import('./Clients.tsx'))],
  ['Tabs', () => loadOnDemand(() => import('./Tabs.tsx'))],
  ['Rows and tables', () => loadOnDemand(() => import('./RowsAndTables.tsx'))],
  ['Task rows', () => loadOnDemand(() => import('./TaskRows.tsx'))],
  ['Tasks', () => loadOnDemand(() => import('./Tasks.tsx'))],
  ['Boards', () => loadOnDemand(() => import('./Boards.tsx'))],
  ['List pages', () => loadOnDemand(() => import('./ListPages.tsx'))],
  ['Long lists', () => loadOnDemand(() => import('./LongLists.tsx'))],
  ['Contracts', () => loadOnDemand(() => import('./Contracts.tsx'))],
  ['Invoice dialogs', () => loadOnDemand(() => import('./InvoiceDialogs.tsx'))],
  ['Amounts', () => loadOnDemand(() => import('./Amounts.tsx'))],
  ['States', () => loadOnDemand(() => import('./States.tsx'))],
  ['Chats', () => loadOnDemand(() => import('./Chats.tsx'))],
  ['Rich-text chat', () => loadOnDemand(() => import('./RichChat.tsx'))],
  ['Formatted text', () => loadOnDemand(() => import('./FormattedText.tsx'))],
  ['Text editor', () => loadOnDemand(() => import('./TextEditor.tsx'))],
  ['Messages', () => loadOnDemand(() => import('./Messages.tsx'))],
  ['Toasts', () => loadOnDemand(() => import('./Toasts.tsx'))],
  ['Confirm dialogs', () => loadOnDemand(() => import('./ConfirmDialogs.tsx'))],
  ['Form dialogs', () => loadOnDemand(() => import('./FormDialogs.tsx'))],
  ['Overlays', () => loadOnDemand(() => import('./Overlays.tsx'))],
  ['Resource viewer', () => loadOnDemand(() => import('./ResourceViewer.tsx'))],
  ['Files', () => loadOnDemand(() => import('./Files.tsx'))],
  ['Imports', () => loadOnDemand(() => import('./Imports.tsx'))],
  ['Report filters', () => loadOnDemand(() => import('./ReportFilters.tsx'))],
  ['Timer card', () => loadOnDemand(() => import('./TimerCards.tsx'))],
  ['Charts', () => loadOnDemand(() => import('./Charts.tsx'))],
  ['Print', () => loadOnDemand(() => import('./Print.tsx'))],
];

/**
 * The id is used as address, React key and element id, so titles must stay distinct even in lower
 * case. "Rich-text chat" becomes "rich-text-chat"; other characters are kept as they are, and
 * renaming a title breaks links to its old address. The lazy call belongs here at module level:
 * made during a render, it would give a new component type each time, and React would remount the
 * section and lose its state.
 */
export const SECTIONS = TABLE.map(([title, load]) => ({
  title,
  id: title.toLowerCase().replaceAll(' ', '-'),
  Content: lazy(load),
}));
