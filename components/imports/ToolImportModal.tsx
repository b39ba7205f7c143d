/*
 * Takes somebody through the import of another tool's export in one dialog: tool and file,
 * columns, projects, tasks. `useToolImport` holds the progress and the actions; `ToolWizard` turns
 * that state into the props of `WizardDialog`, picking the entry of `steps` that `flow.step`
 * names. Each action of the flow is handed on as the `save` or Back work of a step, so the dialog
 * itself decides nothing about the order. The invitation of the team is a second dialog beside the
 * wizard, opened by the addresses in `flow.invited`.
 */
import { useState } from 'react';
import { InviteTeamModal } from '#components/people/InviteTeamModal.tsx';
import { counted } from '#core/lib/counted.ts';
import type { ImportSource } from '#core/records/import.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { getImportSources } from '#core/services/imports.ts';
import type { ImportedProjects } from '#core/services/projects.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import type { Work } from '#ui/forms/useSubmission.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { mappingFault } from './tool/mappedRows.ts';
import { MappingTables } from './tool/MappingTables.tsx';
import { findWrongProjects, RowsStep } from './tool/RowsStep.tsx';
import { SourceSkeleton, SourceStep } from './tool/SourceStep.tsx';
import { TaskStep } from './tool/TaskStep.tsx';
import { useToolImport } from './tool/useToolImport.ts';
import { WizardDialog } from './WizardDialog.tsx';

interface ToolImportModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called with what the import of the projects answered. */
  readonly onImported?: (answer: ServiceSuccess<ImportedProjects>) => void;
}

/** Brings projects, tasks and people over from the export of another tool. */
export default function ToolImportModal({ isOpen, ...props }: ToolImportModalProps) {
  // Lives above `FadeOut` and the wizard, so the choice doesn't depend on the wizard staying
  // mounted.
  const [chosen, setChosen] = useState<ImportSource['id']>();
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <ToolWizard {...props} chosen={chosen} onChoose={setChosen} />
    </FadeOut>
  );
}

/**
 * Asked on closing while the tasks are on offer. `WizardDialog` puts its own words in place of
 * these as long as an import runs.
 */
const WITHOUT_TASKS = {
  title: 'Close without the tasks?',
  message: 'The projects are already imported. Importing the file again for its tasks would make them twice.',
  confirmLabel: 'Close',
  cancelLabel: 'Back to the tasks',
};

interface ToolWizardProps extends Omit<ToolImportModalProps, 'isOpen'> {
  /** The tool, which stays chosen for the next time. */
  readonly chosen: ImportSource['id'] | undefined;
  readonly onChoose: (id: ImportSource['id']) => void;
}

function ToolWizard({ onClose, onImported, chosen, onChoose }: ToolWizardProps) {
  // The one holder of what the steps share: file, mapping, review, and the tasks left out. What a
  // step shows is derived from it at each render.
  const flow = useToolImport({ onClose, onImported });
  const list = useRequest('sources', getImportSources);
  // Falls back to the first tool when none was chosen or the chosen id isn't in the list. Stays
  // undefined until the list is there, and when it is empty.
  const source = list.data?.sources.find(({ id }) => id === chosen) ?? list.data?.sources[0];
  const { file, read, review, tasks } = flow;
  // With `||` an empty name is passed over too. What was read from the file comes before the tool
  // that was picked.
  const toolName = read?.display_name || source?.display_name || 'import';
  // Empty before there is a review, so that the counts and checks below can be worked out in every
  // step.
  const rows = review?.rows ?? [];
  const wrong = findWrongProjects(rows);
  // An empty string lets the mapping step go on. Any other text blocks its button and is shown as
  // the reason.
  const unpaired = read ? mappingFault([read.projects, read.tasks]) : '';

  // All four entries are built at each render, whichever is shown. That is why the later ones must
  // bear missing data, as with `read &&` and `review &&`. The `read!` in the review step relies on
  // a review existing only once a file was read.
  const steps = {
    source: {
      step: 'Tool and file',
      title: 'Import from another tool',
      // The `!` rests on `canSave` below, which is false without a source.
      save: () => flow.readFile(source!),
      saveLabel: 'Preview',
      canSave: source !== undefined && file !== undefined,
      children: (
        <Loaded request={list} skeleton={<SourceSkeleton />}>
          {({ sources }) => (
            <SourceStep
              sources={sources}
              source={source}
              onSource={(id) => {
                onChoose(id);
                // A file belongs to the tool it was chosen for. Clearing it also makes `canSave`
                // false, so Preview waits for a new one.
                flow.setFile(undefined);
              }}
              file={file}
              onFile={flow.setFile}
            />
          )}
        </Loaded>
      ),
    },
    mapping: {
      step: 'Columns',
      title: `Map ${toolName} fields to Tallowmere`,
      actions: <Back work={flow.startAnew} />,
      save: flow.startReview,
      saveLabel: 'Continue',
      canSave: unpaired === '',
      saveHint: unpaired,
      children: read && <MappingTables toolName={toolName} {...read} listed={tasks} onChange={flow.match} />,
    },
    review: {
      step: 'Projects',
      title: `Review ${toolName} import (${counted(rows.length, 'row')})`,
      actions: <Back work={flow.leaveReview} />,
      save: flow.sendProjects,
      saveLabel: `Import ${counted(rows.length, 'row')}`,
      canSave: rows.length > 0 && wrong.count === 0,
      saveHint: wrong.count > 0 ? 'Fix the highlighted rows before importing' : '',
      children: review && (
        <RowsStep review={review} wrong={wrong} diagnostics={read!.diagnostics} onChange={flow.setReview} />
      ),
    },
    tasks: {
      step: 'Tasks',
      title: `Step 3 of 3 — also import ${counted(tasks.length, 'task')}?`,
      cancelLabel: 'Close',
      actions: (
        <FormAction className="btn-secondary" work={flow.invite}>
          Skip — no tasks
        </FormAction>
      ),
      save: flow.sendTasks,
      saveLabel: `Import ${counted(flow.chosenTasks.length, 'task')}`,
      canSave: flow.chosenTasks.length > 0,
      children: <TaskStep tasks={tasks} excluded={flow.excluded} onExclude={flow.exclude} />,
    },
  };

  // The step's props are spread last and would win over those above. Only the tasks step brings a
  // `cancelLabel`.
  return (
    <>
      <WizardDialog
        className="w-200"
        isChanged={flow.isChanged}
        isImporting={flow.isImporting}
        lossWords={flow.isOfferingTasks ? WITHOUT_TASKS : undefined}
        onClose={onClose}
        {...steps[flow.step]}
      />
      <InviteTeamModal
        isOpen={flow.invited.length > 0}
        initialEmails={flow.invited}
        heading={`Invite team from ${toolName}`}
        onClose={flow.endInvitation}
      />
    </>
  );
}

/**
 * Shared by the mapping and review steps, which differ in the work: one starts anew, the other
 * leaves the review.
 */
function Back({ work }: { readonly work: Work }) {
  return (
    <FormAction className="btn-secondary" work={work}>
      Back
    </FormAction>
  );
}
