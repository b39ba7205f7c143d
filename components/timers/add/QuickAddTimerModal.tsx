/*
 * Shows the short form for a new timer: a day, a duration, a project, and optionally a task and
 * notes. Its fields live in a draft that can outlast the dialog, so they may come back on a later
 * day or before the projects have loaded. Saving fills in fixed values for what the form doesn't
 * ask and goes through `useAddTimer`. The other way out hands the typed values to the detailed
 * form, after which this draft is forgotten.
 */
import { ChevronDown } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import { timeToString } from '#core/lib/durations.ts';
import { atThisTime, readInstant, toTypedTime } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { ProjectDropdown } from '../../projects/ProjectDropdown.tsx';
import { DurationField } from '../form/DurationField.tsx';
import type { TaskChoice } from '../form/taskChoices.ts';
import { TimerTaskSelect } from '../form/TimerTaskSelect.tsx';
import { ClientSquare } from './ClientSquare.tsx';
import { CountedDay } from './CountedDay.tsx';
import type { NewTimerFields } from './newTimerFields.ts';
import { lastTry } from './recordOnce.ts';
import { useAddTimer } from './useAddTimer.ts';

interface QuickAddTimerModalProps {
  /**
   * Consumed by FadeOut; the dialog and its draft sit below it.
   */
  readonly isOpen: boolean;
  /** The day in view, "YYYY-MM-DD": hours that are added there count for it, unless it is still to come. */
  readonly day: string;
  readonly onClose: () => void;
  /** Gets what was recorded, after the dialog has closed. */
  readonly onAdded?: (timer: Timer) => void;
  /** Opens the form with everything in place of this one, and takes over what was typed. */
  readonly onSwitchToDetailed?: (typed: Partial<NewTimerFields>, sent: string | undefined) => void;
}

/** Records work that is done already: how long, on what. */
export function QuickAddTimerModal({ isOpen, ...props }: QuickAddTimerModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <QuickAddTimerDialog {...props} />
    </FadeOut>
  );
}

/**
 * Holds the project by id alone, so its name and client are looked up anew at each render and
 * can't go stale in a draft.
 */
interface Fields {
  /** What is typed keeps its day, also when it is found again on another one. */
  readonly day?: string | undefined;
  /**
   * Whole seconds; 0 stands for nothing entered yet.
   */
  readonly duration: number;
  readonly projectId?: Project['id'];
  readonly task?: TaskChoice;
  readonly notes: string;
}

/**
 * Has no `day`, which tells an untouched form from one whose day is settled: until the first
 * change the day follows the view.
 */
const BLANK: Fields = { duration: 0, notes: '' };

/**
 * Project and task are one part, as picking a project also resets the task. The day has empty
 * words, because CountedDay already names it.
 */
const PARTS: readonly FormPart<Fields>[] = [
  { label: 'Day', fields: ['day'], words: () => '' },
  { label: 'Duration', fields: ['duration'], words: ({ duration }) => timeToString(duration) },
  { label: 'Project and task', fields: ['projectId', 'task'], words: ({ task }) => task?.title ?? '' },
  { label: 'Notes', fields: ['notes'] },
];

/** What only the form with everything asks for. */
const DEFAULTS = {
  invoice_duration: null,
  invoice_notes: '',
  admin_notes: '',
  invoiced_at: '',
  reviewed_at: '',
  is_billable: true,
  not_assigned_to_me: false,
  completed_closed: false,
} as const;

function QuickAddTimerDialog({
  day: shownDay,
  onClose,
  onAdded,
  onSwitchToDetailed,
}: Omit<QuickAddTimerModalProps, 'isOpen'>) {
  const { userData, projects } = useAppContext().state;
  const today = useToday();
  const dayId = useId();
  // Work that is done can't count for a day to come. The strings sort by date: with today
  // 2026-11-09, 2026-11-06 stays and 2026-11-12 turns into 2026-11-09.
  const dayInView = shownDay < today ? shownDay : today;
  const [fields, changeFields, draft] = useFormDraft('Add Timer', BLANK, { of: 'in short', parts: PARTS });
  // A day in the draft wins over the day in view.
  const { day = dayInView, duration, projectId, task, notes } = fields;
  // Undefined when nothing is picked, and also while the list is still empty. `isIncomplete` tells
  // these two apart, and saving and switching are barred in the second case.
  const project = projects.find(({ id }) => id === projectId);
  /** The form is back before the projects are there, as after a sign-in: the one that was picked must not get lost. */
  const isIncomplete = projectId !== undefined && projects.length === 0;
  // A filter of the list, not a part of the timer, so it stays out of the draft.
  const [activeProjectsOnly, setActiveProjectsOnly] = useState(true);
  const savedAt = useRef<string>(undefined); // of the first try, whatever becomes of it
  // Writes the day along with every change. Hours typed with Friday in view therefore stay
  // Friday's when the draft turns up on Monday. The changes are spread last so that a day chosen
  // in CountedDay overrides the present one.
  const change = (changes: Partial<Fields>) => changeFields({ day, ...changes });
  // Gives a repeated attempt the same start as the first. It looks in the ref, then in the last
  // try stored for the draft, which helps once the dialog has been mounted anew. An earlier time
  // is reused only if it falls on the chosen day; after a change of day a new one is made from
  // that day and the present clock time, such as 2026-11-06 23:30 when it is 23:30 on 2026-11-09.
  const reportAt = () => {
    const tried = savedAt.current ?? lastTry(draft)?.timer.report_at;
    const isOfDay = readInstant(tried)?.format('YYYY-MM-DD') === day;
    return (savedAt.current = tried && isOfDay ? tried : atThisTime(day));
  };
  const addTimer = useAddTimer(draft, (added) => {
    onClose();
    onAdded?.(added);
  });

  // Reports one error at a time, in the order of the fields, and sends nothing until both pass.
  // The keys of `errors` have to equal the `name` of the field concerned. A missing task goes out
  // as ''.
  const save = async () => {
    if (duration <= 0) return { errors: { duration: 'Enter a duration first.' } };
    if (!project) return { errors: { project_id: 'Pick a project.' } };
    return addTimer({
      project_id: project.id,
      client_id: project.client_id,
      task_id: task?.id ?? '',
      duration,
      notes,
      report_at: reportAt(),
      company_user_id: userData?.companyUser.id ?? '',
      user_id: userData?.user_id ?? '',
      ...DEFAULTS,
    });
  };

  // `sent` and the start are read first, because both depend on the draft and `forget` drops it.
  // Without a project, `chosen` is undefined and spreads to nothing, so the detailed form keeps
  // its blank project. This dialog closes before the other is asked for.
  const switchToDetailed = () => {
    const sent = draft.sent.now();
    const startedAt = toTypedTime(reportAt());
    const chosen = project && {
      project_id: project.id,
      client_id: project.client_id,
      client_name: project.client_name,
    };
    draft.forget();
    onClose();
    onSwitchToDetailed?.({ duration, ...chosen, task, notes, report_at: startedAt }, sent);
  };

  // A changed day alone doesn't count as something to lose. Picking a project clears the task,
  // since tasks are offered per project.
  return (
    <FormDialog
      title="Add Timer"
      describedBy={dayId}
      className="w-[440px] max-w-[92vw]"
      isChanged={duration > 0 || project !== undefined || notes.trim() !== ''}
      draft={draft}
      onClose={onClose}
      save={save}
      canSave={!isIncomplete}
      failureText="Couldn't save the timer."
      foot={
        onSwitchToDetailed && (
          <button
            type="button"
            className="tlm-btn btn-ghost -ml-3 text-primary-ink"
            disabled={isIncomplete}
            onClick={switchToDetailed}
          >
            More options
          </button>
        )
      }
    >
      <CountedDay id={dayId} day={day} dayInView={dayInView} onChoose={(chosen) => change({ day: chosen })} />
      <DurationField
        id="quick_duration"
        name="duration"
        label="Duration"
        isFocused
        value={duration}
        onChange={(seconds) => change({ duration: seconds })}
      />
      <FormField name="project_id" id="quick_project" label="Project" value={project?.id}>
        {(control) => (
          <ProjectDropdown
            {...control}
            className="tlm-form-input flex items-center gap-2 pr-4 text-left"
            selectedProjectId={project?.id}
            activeOnly={activeProjectsOnly}
            onActiveToggle={() => setActiveProjectsOnly(!activeProjectsOnly)}
            onSelect={({ id }) => change({ projectId: id, task: undefined })}
          >
            {project && <ClientSquare project={project} />}
            <span className={`min-w-0 flex-1 truncate ${project ? '' : 'font-normal text-ink-3'}`}>
              {project?.name ?? 'Pick a project…'}
            </span>
            <ChevronDown className="tlm-i tlm-i-14 flex-none text-field" />
          </ProjectDropdown>
        )}
      </FormField>
      <FormField name="task_id" id="quick_task" label="Task (optional)" value={task}>
        {({ id }) => (
          <TimerTaskSelect
            id={id}
            projectId={project?.id}
            value={task}
            onChange={(chosen) => change({ task: chosen })}
            activeOnly
            placeholder="— No task —"
          />
        )}
      </FormField>
      <TextField
        name="notes"
        id="quick_notes"
        label="Notes (optional)"
        placeholder="What were you working on?"
        rows={3}
        value={notes}
        onChange={(text) => change({ notes: text })}
      />
    </FormDialog>
  );
}
