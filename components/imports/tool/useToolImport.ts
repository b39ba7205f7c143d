/*
 * Leads a file from another tool through its import and holds all the state of it. The file is
 * read by the server, its columns are paired if there are any, and the projects are reviewed and
 * sent; then the tasks may follow, and last come the invitations. Tasks need the project ids from
 * the first import, so that order is fixed. After each wait for the server, the steps go on only
 * if the import is still open.
 */
import { useMemo, useRef, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { ImportPreview, ImportSource, ParsedRow } from '#core/records/import.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { importTasks, previewImport } from '#core/services/imports.ts';
import { type ImportedProjects, importProjects } from '#core/services/projects.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { readFailure } from '../FileBox.tsx';
import { describeImport } from '../importOutcome.ts';
import { cellText } from '../review/cellText.ts';
import { mayDiscard } from '../review/mayDiscard.ts';
import { beginReview, hasCorrections, type Review } from '../review/reviewRows.ts';
import { useImport } from '../useImport.ts';
import { collectAssigneeEmails } from './importColumns.ts';
import { LINE_IMPORT_FIELDS, PROJECT_IMPORT_FIELDS, TASK_IMPORT_FIELDS } from './importFields.ts';
import { hasLine, listProjects } from './listProjects.ts';
import { listTasks } from './listTasks.ts';
import { type MappedRows, mapRows, startMapping } from './mappedRows.ts';

/**
 * There is no step for the invitations: they show once invited has entries, whichever step came
 * last.
 */
export type Step = 'source' | 'mapping' | 'review' | 'tasks';

/** What the server has read from the file, and how it was matched. */
interface ReadFile extends Pick<ImportPreview, 'display_name' | 'diagnostics'> {
  readonly projects: MappedRows;
  readonly tasks: MappedRows;
}

interface Options {
  readonly onClose: () => void;
  readonly onImported: ((answer: ServiceSuccess<ImportedProjects>) => void) | undefined;
}

/** The way of another tool's file: read, matched, looked over, imported, and its people invited. */
export function useToolImport({ onClose, onImported }: Options) {
  const mayInvite = useSelect('userData', isOwner);
  const colleagues = useSelect('company_users', (people) => people);
  const [step, setStep] = useState<Step>('source');
  const [file, setFile] = useState<File>();
  const [read, setRead] = useState<ReadFile>();
  const [review, setReview] = useState<Review<ParsedRow>>();
  const [imported, setImported] = useState<ImportedProjects>();
  const [excluded, setExcluded] = useState<ReadonlySet<number>>(new Set());
  const [invited, setInvited] = useState<ReturnType<typeof collectAssigneeEmails>>([]);
  // Numbers for the lists of lines that idOf has met. Kept in a ref, since giving out a number
  // needn't draw anything.
  const ids = useRef(new Map<string, number>());
  const projectImport = useImport('projects');
  const taskImport = useImport('tasks');
  // Recomputed when read changes and not otherwise, as TaskStep relies on the same list. The
  // projects' mapping counts too, because a task read from the same line takes its project and
  // client names from there.
  const tasks = useMemo(() => (read ? listTasks(mapRows(read.tasks), mapRows(read.projects)) : []), [read]);
  const chosenTasks = tasks.filter(({ id }) => !excluded.has(id));
  const rows = review?.rows ?? [];
  const isOfferingTasks = step === 'tasks' && !taskImport.isRunning && invited.length === 0;
  // Decides where the way back from the review leads: to the mapping, or to the choice of a file
  // if there was nothing to map.
  const hasColumns = read !== undefined && read.projects.columns.length + read.tasks.columns.length > 0;

  async function readFile(source: ImportSource): Promise<Refusal | void> {
    try {
      // Reads one byte to learn whether the browser can still get at the file, which may have been
      // moved or changed since it was chosen. The failure is then told at the file field, before
      // anything is sent.
      await file!.slice(0, 1).arrayBuffer();
    } catch (error) {
      return { errors: { file: readFailure(error) } };
    }
    const answer = await previewImport(source.id, file!);
    if (!answer.success) return { ...answer, message: answer.message || "Couldn't parse the file." };
    if (!projectImport.isOpen()) return;
    const projects = startMapping(answer, answer.rows, answer.field_map, PROJECT_IMPORT_FIELDS);
    // One task with a line number is enough: project and client are then no longer offered for
    // tasks, since listTasks takes them from the line.
    const taskFields = answer.tasks.some(hasLine) ? LINE_IMPORT_FIELDS : TASK_IMPORT_FIELDS;
    const tasks = startMapping(answer, answer.tasks, answer.task_field_map, taskFields);
    const { display_name, diagnostics } = answer;
    setRead({ display_name, diagnostics, projects, tasks });
    if (projects.columns.length + tasks.columns.length > 0) setStep('mapping');
    else startReview(projects);
    // Said after the step has changed, so the diagnostics can still be looked at behind the
    // message.
    if (answer.rows.length + answer.tasks.length === 0) {
      toastError('Nothing to import — file parsed but produced no rows.');
    }
  }

  function startReview(projects: MappedRows) {
    // Ids come from the lines a project is made of and not from its name, which another pairing
    // may change. The former review is passed along so that beginReview can tell which rows are
    // the same.
    const found = listProjects(mapRows(projects)).map(({ lines, project }) => ({ id: idOf(lines), read: project }));
    setReview((former) => beginReview(found, former));
    setStep('review');
  }

  /** Stays with a project that is put together of the same lines when columns are paired otherwise. */
  function idOf(lines: string): number {
    // If “3,5” comes first it gets 0 and “4” gets 1; asked again for “3,5”, it gives 0.
    const known = ids.current;
    if (!known.has(lines)) known.set(lines, known.size);
    return known.get(lines)!;
  }

  /** Back to the choice of a tool and a file. */
  async function startAnew() {
    // Nothing is cleared before this is answered, so a refusal leaves file and review as they
    // were.
    if (!(await mayDiscard(review))) return;
    setFile(undefined);
    setReview(undefined);
    setStep('source');
  }

  async function sendProjects(): Promise<Refusal | void> {
    const answer = await projectImport.run(
      () => importProjects(rows.map(({ data }) => withRate(data))),
      'Import failed.',
    );
    if (!answer.success) return answer;
    toastSuccess(describeImport(answer.totals));
    // Told even if the window was closed meanwhile, because the projects exist by now. What
    // follows concerns the window alone.
    onImported?.(answer);
    if (!projectImport.isOpen()) return;
    setImported(answer);
    // Without any project id there is nothing a task could be tied to, so that step is passed
    // over.
    if (tasks.length > 0 && Object.keys(answer.project_id_map).length > 0) setStep('tasks');
    else invite();
  }

  async function sendTasks(): Promise<Refusal | void> {
    const sent = chosenTasks.map(({ task }) => task);
    const answer = await taskImport.run(() => importTasks(sent, imported!.project_id_map), 'Task import failed.');
    if (!answer.success) return answer;
    // A total the server leaves out counts as 0. With 12 and 2 the message reads “Imported 12
    // tasks (2 skipped — no project match)”.
    const { tasks_created = 0, skipped_no_project_match: skipped = 0 } = answer.totals;
    toastSuccess(
      `Imported ${counted(tasks_created, 'task')}${skipped === 0 ? '' : ` (${skipped} skipped — no project match)`}`,
    );
    if (taskImport.isOpen()) invite();
  }

  function invite() {
    // An invitation into the team would open all projects to a client's guest.
    const guests = colleagues
      .filter(({ user_role }) => user_role === 'guest_user')
      .map(({ email }) => email.toLowerCase());
    // Read from the reviewed rows, so the people of a project that was removed there aren't
    // invited.
    const found = mayInvite ? collectAssigneeEmails(rows.map(({ data }) => data)) : [];
    const people = found.filter(({ email }) => !guests.includes(email.toLowerCase()));
    // With nobody to invite, this is the end of the import and the window closes.
    if (people.length > 0) setInvited(people);
    else onClose();
  }

  return {
    step,
    file,
    setFile,
    read,
    match: (changed: Partial<Pick<ReadFile, 'projects' | 'tasks'>>) => setRead((now) => now && { ...now, ...changed }),
    review,
    setReview,
    tasks,
    chosenTasks,
    excluded,
    exclude(id: number, isExcluded: boolean) {
      // Taken out first in either case, so the order stays that of the latest choice. A new set is
      // made because React wouldn't notice a change within the old one.
      const others = [...excluded].filter((other) => other !== id);
      setExcluded(new Set(isExcluded ? [...others, id] : others));
    },
    invited,
    /** Whether closing would lose somebody's work. */
    isChanged: imported ? isOfferingTasks : hasCorrections(review),
    isOfferingTasks,
    isImporting: projectImport.isRunning,
    readFile,
    startReview: async () => startReview(read!.projects),
    sendProjects,
    sendTasks,
    invite: async () => invite(),
    endInvitation() {
      setInvited([]);
      onClose();
    },
    startAnew,
    leaveReview: hasColumns ? async () => setStep('mapping') : startAnew,
  };
}

/** People type a text where the server expects a number, or none. */
function withRate(project: ParsedRow): ParsedRow {
  // “ 85.5 ” becomes 85.5 and a blank becomes null, since Number('') would give a rate of 0. “$80”
  // would become NaN, so it has to be corrected in the review first.
  const rate = cellText(project['client_rate']).trim();
  return { ...project, client_rate: rate === '' ? null : Number(rate) };
}
