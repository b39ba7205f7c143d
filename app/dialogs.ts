import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { PageEvents } from '#core/navigation/pageEvents.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import type { Parts } from '#ui/loading/onDemand.tsx';

interface DialogProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

export interface DialogPropsByName {
  readonly newCompany: DialogProps;
  readonly whatsNew: DialogProps & {
    /** Newest first. */
    readonly entries?: readonly ChangelogEntry[];
    /** Called with the newest version each time the dialog is closed. */
    readonly onDismiss?: (version: string) => void;
  };
  readonly newTask: DialogProps;
  readonly taskProject: DialogProps & { readonly isProjectsPage: boolean };
  readonly supportTickets: DialogProps & { readonly prefill: PageEvents['open-support-ticket'] };
  readonly welcome: DialogProps & { readonly onStartTour: () => void };
  /** The guided tour for new people. It has no `isOpen`: mount it to open it. */
  readonly tour: { readonly onFinish: () => void };
}

/** The dialogs that open over any page. */
export const dialogs: Parts<DialogPropsByName> = {
  newCompany: () => loadOnDemand(() => import('./shell/header/NewCompanyModal.tsx')),
  whatsNew: () => loadOnDemand(() => import('./shell/header/WhatsNewModal.tsx')),
};
