/*
 * Takes a spreadsheet through four steps to timers: the file is parsed into a table, its columns
 * are paired with fields, the rows are read and matched for correction, and the chosen ones are
 * sent. `readFile`, `readRows` and `send` each do the work of one step, store the result and then
 * move `step` on; if they return a refusal, the step stays. Which rows are sent is derived from
 * the review and from the time the company has already, which is looked up on the way into the
 * review and again right before sending.
 */
import { useMemo, useState } from 'react';
import { readFailure } from '#components/imports/FileBox.tsx';
import { type ColumnMapping, findDuplicateTargets } from '#components/imports/mapper/columnMapping.ts';
import { mayDiscard } from '#components/imports/review/mayDiscard.ts';
import { beginReview, hasCorrections, type Review } from '#components/imports/review/reviewRows.ts';
import { StepsDialog } from '#components/imports/StepsDialog.tsx';
import { useImport } from '#components/imports/useImport.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { counted } from '#core/lib/counted.ts';
import type { DateStart } from '#core/lib/dayReader.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { readSpreadsheet } from '#core/lib/readSpreadsheet.ts';
import type { Project } from '#core/records/project.ts';
import { bulkImportTimers, type ImportedTimer, type TimerImport } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { ImportRow } from './importRow.ts';
import { isToImport } from './isToImport.ts';
import { matchTasks, projectsOf } from './read/matchTasks.ts';
import { readImportRows } from './read/readImportRows.ts';
import { type TimerTable, toTimerTable } from './read/timerTable.ts';
import { describeRefusals, inFile } from './refusedRows.ts';
import { keepChoices } from './rowChoices.ts';
import { matchTimerColumns, type TimerField } from './timerColumns.ts';
import { TimerFileStep } from './TimerFileStep.tsx';
import { TimerImportResult } from './TimerImportResult.tsx';
import { TimerImportReview } from './TimerImportReview.tsx';
import { TimerMappingStep } from './TimerMappingStep.tsx';
import { toImportedTimers } from './toImportedTimers.ts';
import { usePresentRows } from './usePresentRows.ts';
import { useTaskLists } from './useTaskLists.ts';

interface TimerImportWizardProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called after an import that has created time, with what was sent; with nothing when it may have created some. */
  readonly onImportComplete?: (sent: readonly ImportedTimer[]) => void;
}

/**
 * `step` is a position in this list, so its order is tied to the entries of `main` and to the
 * comparisons with `step` further down.
 */
const STEPS = ['Upload File', 'Map Columns', 'Review Data', 'Import Complete'] as const;

/** Makes time entries of the rows of a spreadsheet. */
export default function TimerImportWizard({ isOpen, ...props }: TimerImportWizardProps) {
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <Wizard {...props} />
    </FadeOut>
  );
}

/**
 * Keeps the guessed mapping beside the table, to tell later whether somebody has changed it.
 */
interface ReadFile extends TimerTable {
  readonly autoMapping: ColumnMapping;
}

function Wizard({ onClose, onImportComplete }: Omit<TimerImportWizardProps, 'isOpen'>) {
  const { company_users: users, projects } = useAppContext().state;
  const { run, isRunning, isOpen, settle } = useImport('timers');
  const tasks = useTaskLists(isOpen);
  const [step, setStep] = useState(0);
  const [file, setFile] = useState<File>();
  const [table, setTable] = useState<ReadFile>();
  const [mapping, setMapping] = useState<ColumnMapping>({});
  // 03/04/2026 is read as March 4 unless somebody says otherwise.
  const [dateStart, setDateStart] = useState<DateStart>('month');
  const [review, setReview] = useState<Review<ImportRow>>();
  const [result, setResult] = useState<TimerImport>();
  const fields = new Set(Object.values(mapping));
  const isAmbiguous = findDuplicateTargets(mapping).size > 0;
  // Compares with what `readFile` has set, so a field that is changed and then put back leaves
  // nothing to lose.
  const isMapped = table !== undefined && (dateStart !== 'month' || !isEqualObject(mapping, table.autoMapping));
  const rows = review?.rows ?? NO_ROWS;
  const { present, load: loadPresent } = usePresentRows(rows);
  // Derived and not stored, so a correction or a new answer about what is there takes effect on
  // the count and on what is sent without further steps.
  const chosen = useMemo(() => rows.filter((row) => isToImport(row, present)), [rows, present]);
  const timers = useMemo(() => toImportedTimers(chosen, projects), [chosen, projects]);

  async function readFile(chosen: File): Promise<Refusal | void> {
    // Asked before anything is touched: if the answer is no, the former file, table and review all
    // stay.
    if (!(await mayDiscard(review))) return;
    setFile(chosen);
    // Cleared before the new file is read. If that fails, the upload step has no Next button that
    // would lead on with the former file's columns.
    setTable(undefined);
    setReview(undefined);
    let read: TimerTable;
    try {
      read = toTimerTable(await readSpreadsheet(chosen));
    } catch (error) {
      // The browser couldn't read the file at all, which happens when it was changed or moved
      // after being chosen. That says nothing about its format, so it gets a message of its own.
      const isChanged = (error as Error).name === 'NotReadableError';
      return { errors: { file: isChanged ? readFailure(error) : 'Failed to parse file. Please check the format.' } };
    }
    if (read.rows.length === 0) return { errors: { file: 'File must have at least a header row and one data row.' } };
    const autoMapping = matchTimerColumns(read.columns);
    setTable({ ...read, autoMapping });
    setMapping(autoMapping);
    // An answer given for the former file's dates must not carry over to this one.
    setDateStart('month');
    setStep(1);
  }

  async function readRows(): Promise<Refusal | void> {
    if (!DURATIONS.some((field) => fields.has(field))) return { errors: { mapping: NO_DURATION } };
    const rows = readImportRows(table!, mapping, { users, projects }, dateStart);
    if (rows.length === 0) return { errors: { mapping: 'These columns are empty in every row.' } };
    // Only the projects of rows that name a task are waited for, as their tasks have to be matched
    // now. The others are loaded at the end, without holding up the step.
    const needed = projectsOf(rows.filter(({ read }) => read.rawTask));
    const [lists, known] = await Promise.all([tasks.load(needed), loadPresent(daysOf(rows.map(({ read }) => read)))]);
    // The review isn't entered without knowing what is there already, as repeats would go
    // unmarked. Task lists that fail don't stop it; the review offers to load them again.
    if (!known.success) return known;
    // The former review goes in as well, so that choices survive a look back at the columns.
    setReview(beginReview(matchTasks(rows, lists), review, keepChoices));
    setStep(2);
    void loadTasks(projectsOf(rows).filter((id) => !needed.includes(id))); // to choose from
  }

  /** Rows may name tasks of a project whose list has failed before. */
  async function loadTasks(ids: readonly Project['id'][]) {
    const lists = await tasks.load(ids);
    // Works on the review as it is when the lists arrive, since rows may have been corrected
    // meanwhile. If another file has cleared it, nothing is brought back.
    setReview((now) => now && beginReview(matchTasks(now.rows, lists), now, keepChoices));
  }

  async function send(): Promise<Refusal | void> {
    // Takes the days from the corrected `data`, not from `read` as on the way in, because a
    // correction may have moved a row to a day that wasn't looked up.
    const look = () => loadPresent(daysOf(rows.map(({ data }) => data)));
    const answer = await run<TimerImport>(async () => {
      const known = await look(); // another window may have imported the same file
      if (!known.success) return known;
      // `chosen` rests on the earlier look. One row that has turned up since stops the whole
      // import before anything is sent: with 10 chosen and 2 there by now, the refusal names 2
      // rows.
      const repeated = chosen.filter((row) => !isToImport(row, known.present));
      return repeated.length > 0 ? alreadyThere(repeated.length) : bulkImportTimers(timers);
    }, 'Import failed.');
    if (!answer.success) {
      if (isUnanswered(answer)) {
        onImportComplete?.([]); // the time may be there, and people are asked to look for it
        // Looks whether the time arrived after all. The doubt is settled only when none of the
        // rows is left to import; if one still is, or the look fails, it stays open.
        void look().then((known) => {
          if (known.success && !chosen.some((row) => isToImport(row, known.present))) settle();
        });
      }
      return answer;
    }
    // Both counts can be above zero, as some rows may be refused while others are created.
    const { created_count: created, error_count: failed } = answer;
    const errors = inFile(answer.errors ?? [], chosen);
    if (created > 0) {
      toastSuccess(`${counted(created, 'timer')} imported successfully.`);
      onImportComplete?.(timers);
    }
    // The dialog may have been closed while the request ran. Then there is no last step to show,
    // and failures need a toast; success has had its own above.
    if (isOpen()) {
      setResult({ ...answer, errors });
      setStep(3);
    } else if (failed > 0) {
      const text = `${counted(failed, 'row')} of the file couldn't be imported. ${describeRefusals(errors)}`;
      toastError(text, { autoClose: false }); // it is said nowhere else
    }
  }

  // What the dialog's buttons do and say at each step. The first entry is undefined until a file
  // has been read, and spreading that adds nothing, so Next appears just when somebody comes back
  // to the upload.
  const main = [
    table && { save: async () => setStep(1), saveLabel: 'Next' },
    {
      save: readRows,
      saveLabel: 'Review Data',
      busyLabel: 'Matching...',
      canSave: fields.has('date') && !isAmbiguous,
      saveHint: isAmbiguous
        ? 'Two columns map to the same field — fix the highlighted rows.'
        : 'Please map a Date column.',
    },
    {
      save: send,
      saveLabel: `Import ${timers.length} Timers`,
      busyLabel: 'Importing...',
      canSave: timers.length > 0,
      saveHint: present.size > 0 ? 'What can be imported is there already.' : 'No valid rows to import.',
      savesOnEnter: false,
    },
    { cancelLabel: 'Done' },
  ][step];

  return (
    <StepsDialog
      title="Import Timers"
      steps={STEPS}
      current={step}
      onStep={setStep}
      className={step === 2 ? 'w-[900px]' : 'w-[760px]'}
      isChanged={step < 3 && (isMapped || hasCorrections(review))}
      isImporting={isRunning}
      onClose={onClose}
      {...main}
    >
      {step === 0 && <TimerFileStep file={file} onRead={readFile} />}
      {step === 1 && (
        <TimerMappingStep
          table={table!}
          autoMapping={table!.autoMapping}
          mapping={mapping}
          onChange={(key, field) => setMapping({ ...mapping, [key]: field })}
          dateStart={dateStart}
          onDateStart={setDateStart}
        />
      )}
      {step === 2 && tasks.failed.length > 0 && (
        <FailureNotice onRetry={() => loadTasks(tasks.failed)}>
          The tasks of {counted(tasks.failed.length, 'project')} couldn't be loaded.
        </FailureNotice>
      )}
      {step === 2 && (
        <TimerImportReview
          review={review!}
          present={present}
          onChange={(change) => setReview((now) => now && change(now))}
          projectTasks={tasks.lists}
          onFetchTasks={(project) => void loadTasks([project])}
        />
      )}
      {step === 3 && <TimerImportResult importResult={result!} />}
    </StepsDialog>
  );
}

/**
 * One array for all renders. A new one each time would make the memos over `rows` run again while
 * there is no review.
 */
const NO_ROWS: Review<ImportRow>['rows'] = [];

/**
 * Rows without a readable date add nothing, and a day shared by several rows comes up several
 * times.
 */
const daysOf = (rows: readonly ImportRow[]) => rows.flatMap(({ parsedDate }) => parsedDate ?? []);

/**
 * Has the shape of a failed answer, so `send` treats it like a refusal by the server.
 */
const alreadyThere = (count: number) => ({
  success: false as const,
  status: 409,
  message: `Nothing was imported yet. Already there by now: ${counted(count, 'row')}.`,
});

/**
 * One of these is enough to get past the mapping.
 */
const DURATIONS: readonly TimerField[] = ['hours', 'start_time', 'end_time'];
const NO_DURATION = 'Please map Hours (or Start/End Time) so durations can be read.';
