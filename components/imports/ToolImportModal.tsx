import { useMemo, useState } from 'react';
import { InviteTeamModal } from '#components/people/InviteTeamModal.tsx';
import type { ImportPreview, ImportSource, ParsedRow } from '#core/records/import.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { getImportSources, importTasks, previewImport } from '#core/services/imports.ts';
import { type ImportedProject, type ImportedProjects, importProjects } from '#core/services/projects.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { counted, describeImport } from './importOutcome.ts';
import { cellText } from './review/cellText.ts';
import { mayDiscard } from './review/mayDiscard.ts';
import { beginReview, hasCorrections, type Review } from './review/reviewRows.ts';
import { collectAssigneeEmails } from './tool/importColumns.ts';
import { PROJECT_IMPORT_FIELDS, TASK_IMPORT_FIELDS } from './tool/importFields.ts';
import { isMapped, type MappedRows, mapRows, startMapping } from './tool/mappedRows.ts';
import { MappingTables } from './tool/MappingTables.tsx';
import { checkProject, RowsStep } from './tool/RowsStep.tsx';
import { SourceStep } from './tool/SourceStep.tsx';
import { TaskStep } from './tool/TaskStep.tsx';
import { useImport } from './useImport.ts';
import { WizardDialog } from './WizardDialog.tsx';

interface ToolImportModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called with what the import of the projects answered. */
  readonly onImported?: (answer: ServiceSuccess<ImportedProjects>) => void;
}

/** Brings projects, tasks and people over from the export of another tool. */
export default function ToolImportModal({ isOpen, ...props }: ToolImportModalProps) {
  const [chosen, setChosen] = useState<ImportSource['id']>();
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <ToolWizard {...props} chosen={chosen} onChoose={setChosen} />
    </FadeOut>
  );
}

const STEP_NAMES = { source: 'Tool and file', mapping: 'Columns', review: 'Projects', tasks: 'Tasks' };

type Step = keyof typeof STEP_NAMES;

interface ToolWizardProps extends Omit<ToolImportModalProps, 'isOpen'> {
  readonly chosen: ImportSource['id'] | undefined;
  readonly onChoose: (id: ImportSource['id']) => void;
}

function ToolWizard({ onClose, onImported, chosen, onChoose }: ToolWizardProps) {
  const mayInvite = useSelect('userData', isOwner);
  const list = useRequest('sources', getImportSources);
  const source = list.data?.sources.find(({ id }) => id === chosen) ?? list.data?.sources[0];
  const [step, setStep] = useState<Step>('source');
  const [file, setFile] = useState<File>();
  const [preview, setPreview] = useState<ImportPreview>();
  const [projects, setProjects] = useState<MappedRows>();
  const [tasks, setTasks] = useState<MappedRows>();
  const [review, setReview] = useState<Review<ParsedRow>>();
  const [projectIds, setProjectIds] = useState<ImportedProjects['project_id_map']>({});
  const [excluded, setExcluded] = useState<ReadonlySet<number>>(new Set());
  const [invited, setInvited] = useState<ReturnType<typeof collectAssigneeEmails>>([]);
  const projectImport = useImport('projects');
  const taskImport = useImport('tasks');
  const listedTasks = useMemo(() => (tasks ? mapRows(tasks).map((task, id) => ({ id, task })) : []), [tasks]);
  const chosenTasks = listedTasks.filter(({ id }) => !excluded.has(id)).map(({ task }) => task);
  const toolName = preview?.display_name || source?.display_name || 'import';
  const rows = review?.rows ?? [];
  const isWrong = rows.some(({ data }) => checkProject(data).client_rate);

  async function readFile(): Promise<Refusal | void> {
    const answer = await previewImport(source!.id, file!);
    if (!answer.success) return { ...answer, message: answer.message || "Couldn't parse the file." };
    if (!projectImport.isOpen()) return;
    const ofProjects = startMapping(answer, answer.rows, answer.field_map, PROJECT_IMPORT_FIELDS);
    const ofTasks = startMapping(answer, answer.tasks, answer.task_field_map, TASK_IMPORT_FIELDS);
    setPreview(answer);
    setProjects(ofProjects);
    setTasks(ofTasks);
    setReview(undefined);
    if (ofProjects.columns.length + ofTasks.columns.length > 0) setStep('mapping');
    else startReview(ofProjects);
    if (answer.rows.length + answer.tasks.length === 0) {
      toastError('Nothing to import — file parsed but produced no rows.');
    }
  }

  async function startAnew() {
    if (!(await mayDiscard(review))) return;
    setFile(undefined);
    setReview(undefined);
    setStep('source');
  }

  function startReview(mapped: MappedRows) {
    setReview((former) =>
      beginReview(
        mapRows(mapped).map((read, id) => ({ id, read })),
        former,
      ),
    );
    setStep('review');
  }

  async function sendProjects(): Promise<Refusal | void> {
    const sent = rows.map(({ data }) => withRate(data) as unknown as ImportedProject);
    const answer = await projectImport.run(() => importProjects(sent), 'Import failed.');
    if (!answer.success) return answer;
    toastSuccess(describeImport(answer.totals));
    onImported?.(answer);
    if (!projectImport.isOpen()) return;
    setProjectIds(answer.project_id_map);
    if (listedTasks.length > 0 && Object.keys(answer.project_id_map).length > 0) setStep('tasks');
    else invite();
  }

  async function sendTasks(): Promise<Refusal | void> {
    const answer = await taskImport.run(() => importTasks(chosenTasks, projectIds), 'Task import failed.');
    if (!answer.success) return answer;
    const { tasks_created = 0, skipped_no_project_match: skipped = 0 } = answer.totals;
    toastSuccess(
      `Imported ${counted(tasks_created, 'task')}${skipped === 0 ? '' : ` (${skipped} skipped — no project match)`}`,
    );
    if (taskImport.isOpen()) invite();
  }

  function invite() {
    const people = mayInvite ? collectAssigneeEmails(rows.map(({ data }) => data)) : [];
    if (people.length > 0) setInvited(people);
    else onClose();
  }

  const steps = {
    source: {
      title: 'Import from another tool',
      save: readFile,
      saveLabel: 'Preview',
      canSave: source !== undefined && file !== undefined,
      children: (
        <Loaded
          request={list}
          skeleton={
            <SourceStep sources={undefined} source={undefined} onSource={onChoose} file={file} onFile={setFile} />
          }
        >
          {({ sources }) => (
            <SourceStep
              sources={sources}
              source={source}
              onSource={(id) => {
                onChoose(id);
                setFile(undefined);
              }}
              file={file}
              onFile={setFile}
            />
          )}
        </Loaded>
      ),
    },
    mapping: {
      title: `Map ${toolName} fields to Tallowmere`,
      actions: (
        <FormAction className="btn-secondary" work={startAnew}>
          Back
        </FormAction>
      ),
      save: async () => startReview(projects!),
      saveLabel: 'Continue',
      canSave:
        projects !== undefined &&
        tasks !== undefined &&
        isMapped(projects, PROJECT_IMPORT_FIELDS) &&
        isMapped(tasks, TASK_IMPORT_FIELDS),
      children: preview && projects && tasks && (
        <MappingTables
          toolName={toolName}
          preview={preview}
          projects={projects}
          tasks={tasks}
          onProjects={setProjects}
          onTasks={setTasks}
        />
      ),
    },
    review: {
      title: `Review ${toolName} import (${counted(rows.length, 'row')})`,
      actions: (
        <FormAction className="btn-secondary" work={async () => setStep('mapping')}>
          Back
        </FormAction>
      ),
      save: sendProjects,
      saveLabel: `Import ${counted(rows.length, 'row')}`,
      canSave: rows.length > 0 && !isWrong,
      saveHint: isWrong ? 'Fix the highlighted rows before importing' : '',
      children: review && <RowsStep review={review} diagnostics={preview?.diagnostics ?? []} onChange={setReview} />,
    },
    tasks: {
      title: `Step 3 of 3 — also import ${counted(listedTasks.length, 'task')}?`,
      cancelLabel: 'Close',
      actions: (
        <FormAction className="btn-secondary" work={async () => invite()}>
          Skip — no tasks
        </FormAction>
      ),
      save: sendTasks,
      saveLabel: `Import ${counted(chosenTasks.length, 'task')}`,
      canSave: chosenTasks.length > 0,
      children: (
        <TaskStep
          tasks={listedTasks}
          excluded={excluded}
          onExclude={(id, isExcluded) => {
            const next = new Set(excluded);
            if (isExcluded) next.add(id);
            else next.delete(id);
            setExcluded(next);
          }}
        />
      ),
    },
  } satisfies Record<Step, object>;

  return (
    <>
      <WizardDialog
        step={STEP_NAMES[step]}
        className="w-200"
        isChanged={step !== 'tasks' && hasCorrections(review)}
        isImporting={projectImport.isRunning}
        onClose={onClose}
        {...steps[step]}
      />
      <InviteTeamModal
        isOpen={invited.length > 0}
        initialEmails={invited}
        heading={`Invite team from ${toolName}`}
        onClose={() => {
          setInvited([]);
          onClose();
        }}
      />
    </>
  );
}

/** People type a text where the server expects a number, or none. */
function withRate(project: ParsedRow): ParsedRow {
  const rate = cellText(project['client_rate']).trim();
  return { ...project, client_rate: rate === '' ? null : Number(rate) };
}
