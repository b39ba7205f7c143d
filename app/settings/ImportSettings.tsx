/*
 * Offers three ways to bring data in, each a row with a button and a dialog. The button puts its
 * importer into the state, and the dialog whose importer is found there is open, so no two are
 * open at once. The code of the dialogs is left out of this page and comes through their load
 * functions.
 */
import { FileSpreadsheet, FolderInput, UserPlus } from 'lucide-react';
import { useState } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import type { Load } from '#ui/loading/onDemand.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { ToolRow } from './ToolRow.tsx';

/**
 * ToolRow receives the whole object as props, so a field added here reaches it as well.
 */
interface Importer {
  readonly Icon: typeof FolderInput;
  readonly title: string;
  readonly text: string;
  readonly button: string;
  /**
   * The dialog must manage with these two props, as the page passes no others.
   */
  readonly load: Load<{ readonly isOpen: boolean; readonly onClose: () => void }>;
}

/**
 * Kept outside the component so that the objects stay the same between renders: the open dialog is
 * found by identity. Titles must differ, since they serve as React keys, and the first entry gets
 * the primary button.
 */
const IMPORTERS: readonly Importer[] = [
  {
    Icon: FolderInput,
    title: 'From another project tool',
    text: 'Upload an export from ClickUp, monday.com, Trello, Asana, Linear, or Jira — or use the AI-assisted catchall for everything else.',
    button: 'Open importer',
    load: () => loadOnDemand(() => import('#components/imports/ToolImportModal.tsx')),
  },
  {
    Icon: FileSpreadsheet,
    title: 'From a CSV (Tallowmere format)',
    text: "Upload our generic project-import CSV. Use this when you've hand-prepared the data, or when the tool-importer doesn't cover your shape.",
    button: 'Upload CSV',
    load: () => loadOnDemand(() => import('#components/imports/ImportProjectsModal.tsx')),
  },
  {
    Icon: UserPlus,
    title: 'Invite team',
    text: 'Bulk-invite teammates by email. Optional name + role per row; each gets a 7-day invite link. Skips emails already in your company so you can paste a full list without worrying about duplicates.',
    button: 'Open bulk invite',
    // InviteTeamModal is a named export, while a load has to resolve to a module with a default
    // one, so it is wrapped here.
    load: async () => {
      const { InviteTeamModal } = await loadOnDemand(() => import('#components/people/InviteTeamModal.tsx'));
      return { default: InviteTeamModal };
    },
  },
];

/** Brings over what a company had elsewhere: its projects and its people. */
export default function ImportSettings() {
  // Undefined while no dialog is open, and again after onClose.
  const [open, setOpen] = useState<Importer>();
  return (
    <SettingsCard
      title="Import data"
      text="Bring your existing project structure into Tallowmere. Importers are designed to be used once or twice during onboarding — that's why they live here instead of on a daily-use page."
    >
      {IMPORTERS.map((importer, at) => (
        <ToolRow key={importer.title} {...importer}>
          <button
            type="button"
            className={`tlm-btn ${at === 0 ? 'btn-primary' : 'btn-secondary'}`}
            onClick={() => setOpen(importer)}
          >
            {importer.button}
          </button>
          <DialogOnDemand
            load={importer.load}
            props={{ isOpen: open === importer, onClose: () => setOpen(undefined) }}
          />
        </ToolRow>
      ))}
      <p className="mt-3 text-12 leading-[18px] text-ink-3">
        Tip: shortcut available inside <b className="font-semibold">Add Project</b> on /projects — there's an "Or import
        many at once…" link at the bottom that opens this same importer.
      </p>
    </SettingsCard>
  );
}
