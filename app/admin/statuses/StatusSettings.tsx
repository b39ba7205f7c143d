/*
 * Lets operators edit the workflow as a draft and save it in one go. `useEditedStatuses` loads the
 * list, holds the draft and does the saving; this component adds the buttons, the dialog for a new
 * status, the messages and the guard against leaving. Edits flow from `StatusList` and the dialog
 * into `edit`, and come back as a new `edited`. Nothing reaches the server before `saveAll`.
 */
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { StatusRow } from '#core/records/task.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { dropHeldEnter } from '#ui/keyboard/dropHeldEnter.ts';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { addStatus, isChanged, remaining } from './editedStatuses.ts';
import { StatusList } from './StatusList.tsx';
import { useEditedStatuses } from './useEditedStatuses.ts';

/**
 * Gives the named export as `default`. The preload and the dialog share this one function.
 */
const loadAddStatus = async () => {
  const { AddStatusModal } = await loadOnDemand(() => import('#components/tasks/status/AddStatusModal.tsx'));
  return { default: AddStatusModal };
};

const LOSS = { message: 'Are you sure you want to leave? Your changes to the statuses will be lost.' };

/** The workflow of tasks. It is changed here first, and then saved whole. */
export function StatusSettings() {
  const { request, edited, edit, save, draft } = useEditedStatuses();
  const [isSaving, setIsSaving] = useState(false);
  const [isAdding, setIsAdding] = useState(false);
  // Marks the newest status, so that its line in the list is brought into view.
  const [added, setAdded] = useState<StatusRow['value']>();
  const area = useRef<HTMLElement>(null);
  usePreload(loadAddStatus);
  useBusyFocus(area, isSaving);
  // Text that is typed but not confirmed counts as a change, while merely opening a status for
  // editing doesn't.
  const hasChanges = edited !== undefined && isChanged(edited);
  useUnsavedChangesGuard(hasChanges, LOSS, false, draft.beginAnew);
  // A status still open for editing has to be confirmed or cancelled first, or saving would leave
  // out what stands in its fields. Having no changes doesn't turn the buttons off.
  const isOff = !edited || isSaving || remaining(edited).some(({ value }) => edited.typed.has(value));

  async function add(status: StatusRow): Promise<Refusal | void> {
    const same = remaining(edited!).find(({ value }) => value === status.value);
    if (same) return { message: `There is a status "${same.title}" already.` };
    edit((now) => addStatus(now, status));
    setAdded(status.value);
  }

  // On failure the edits stay in place, so people can put them right and save again. `save` itself
  // clears the draft once the server has accepted it.
  async function saveAll() {
    setIsSaving(true);
    const answer = await save();
    setIsSaving(false);
    // A failure's own message, such as that tasks still have a removed status, is shown where
    // there is one; the text here is for the others.
    if (answer.success) toastSuccess('Status saved successfully.');
    else toastFailure(answer, 'Failed to save status. Please try again later.');
  }

  return (
    <section ref={area} tabIndex={-1} aria-labelledby="statuses-title" className="max-w-220 outline-none">
      <header className="mb-3 flex min-h-8 flex-wrap items-center gap-3">
        <h2 id="statuses-title" className="flex-1 text-16 font-semibold max-md:basis-full">
          Project Status Settings
        </h2>
        <button type="button" className="tlm-btn btn-secondary" disabled={isOff} onClick={() => setIsAdding(true)}>
          <Plus className="tlm-i" />
          Add New Status
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary"
          disabled={isOff}
          onKeyDown={dropHeldEnter}
          onClick={() => void saveAll()}
        >
          {isSaving ? 'Saving...' : 'Save Changes'}
        </button>
      </header>
      {request.failure !== undefined && (
        <div className="mb-3">
          <ReportFailure
            what="the statuses"
            failure={request.failure}
            shown={edited && 'those loaded before'}
            onRetry={request.reload}
          />
        </div>
      )}
      {((draft.isBack && hasChanges) || draft.outdated.length > 0) && (
        <div className="-mx-6 mb-3">
          <DraftNotice draft={draft} isBusy={isSaving} />
        </div>
      )}
      {edited && <StatusList edited={edited} edit={edit} added={added} isSaving={isSaving} />}
      {request.isLoading && <PageSpinner />}
      <DialogOnDemand
        load={loadAddStatus}
        props={{ isOpen: isAdding, onClose: () => setIsAdding(false), onAdd: add }}
      />
    </section>
  );
}
