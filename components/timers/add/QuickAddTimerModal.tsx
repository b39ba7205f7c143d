import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { serverNow } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { FieldFault } from '#ui/forms/FieldFault.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { ProjectDropdown } from '../../projects/ProjectDropdown.tsx';
import { DurationField } from '../form/DurationField.tsx';
import { SaveFoot } from '../form/SaveFoot.tsx';
import type { TaskChoice } from '../form/taskChoices.ts';
import { TimerFormGrid } from '../form/TimerFormGrid.tsx';
import { TimerTaskSelect } from '../form/TimerTaskSelect.tsx';
import { ClientSquare } from './ClientSquare.tsx';
import { useAddTimer } from './useAddTimer.ts';

interface QuickAddTimerModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Gets what was recorded, after the dialog has closed. */
  readonly onAdded?: (timer: Timer) => void;
  /** Opens the form with everything in place of this one. */
  readonly onSwitchToDetailed?: () => void;
}

/** Records work that is done already: how long, on what. */
export function QuickAddTimerModal({ isOpen, ...props }: QuickAddTimerModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <QuickAddTimerDialog {...props} />
    </FadeOut>
  );
}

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

function QuickAddTimerDialog({ onClose, onAdded, onSwitchToDetailed }: Omit<QuickAddTimerModalProps, 'isOpen'>) {
  const { userData } = useAppContext().state;
  const [duration, setDuration] = useState(0);
  const [project, setProject] = useState<Project>();
  const [activeProjectsOnly, setActiveProjectsOnly] = useState(true);
  const [task, setTask] = useState<TaskChoice>();
  const [notes, setNotes] = useState('');
  const { isSaving, faults, setFaults, addTimer } = useAddTimer((added) => {
    onClose();
    onAdded?.(added);
  });
  const projectFault = faults.project_id?.[0];

  const askFor = (field: 'duration' | 'project_id', text: string) => {
    toastError(text);
    setFaults({ [field]: [text] });
  };
  const save = () => {
    if (duration <= 0) return askFor('duration', 'Enter a duration first.');
    if (!project) return askFor('project_id', 'Pick a project.');
    void addTimer({
      project_id: project.id,
      client_id: project.client_id,
      task_id: task?.id ?? '',
      duration,
      notes,
      report_at: serverNow(),
      company_user_id: userData?.companyUser.id ?? '',
      user_id: userData?.user_id ?? '',
      ...DEFAULTS,
    });
  };

  return (
    <Dialog name="Add Timer" isBusy={isSaving} onClose={onClose} className="w-[440px] max-w-[92vw]">
      <DialogHead title="Add Timer" isBusy={isSaving} onClose={onClose} />
      <TimerFormGrid
        id="quick-add-timer"
        className="tlm-scrollbar scroll-py-8 overflow-y-auto"
        disabled={isSaving}
        faults={faults}
        onSubmit={save}
      >
        <DurationField
          id="quick_duration"
          label="Duration"
          isFocused
          value={duration}
          onChange={setDuration}
          fault={faults.duration?.[0]}
        />
        <div>
          <InputLabel htmlFor="quick_project" value="Project" />
          <ProjectDropdown
            id="quick_project"
            aria-invalid={projectFault !== undefined}
            aria-describedby={projectFault && 'quick_project-fault'}
            className="tlm-form-input flex items-center gap-2 pr-4 text-left"
            selectedProjectId={project?.id}
            activeOnly={activeProjectsOnly}
            onActiveToggle={() => setActiveProjectsOnly(!activeProjectsOnly)}
            onSelect={(chosen) => {
              setProject(chosen);
              setTask(undefined);
            }}
          >
            {project && <ClientSquare project={project} />}
            <span className={`min-w-0 flex-1 truncate ${project ? '' : 'font-normal text-ink-3'}`}>
              {project?.name ?? 'Pick a project…'}
            </span>
            <ChevronDown className="tlm-i tlm-i-14 flex-none text-field" />
          </ProjectDropdown>
          <FieldFault id="quick_project-fault" text={projectFault} />
        </div>
        <div>
          <InputLabel htmlFor="quick_task" value="Task (optional)" />
          <TimerTaskSelect
            id="quick_task"
            projectId={project?.id}
            value={task}
            onChange={setTask}
            activeOnly
            placeholder="— No task —"
          />
        </div>
        <div>
          <InputLabel htmlFor="quick_notes" value="Notes (optional)" />
          <TextArea
            id="quick_notes"
            rows={3}
            placeholder="What were you working on?"
            value={notes}
            onChange={(event) => setNotes(event.target.value)}
          />
        </div>
      </TimerFormGrid>
      <SaveFoot formId="quick-add-timer" isSaving={isSaving} onCancel={onClose}>
        {onSwitchToDetailed && (
          <button
            type="button"
            className="tlm-btn btn-ghost mr-auto -ml-3 text-primary-ink"
            disabled={isSaving}
            onClick={() => {
              onClose();
              onSwitchToDetailed();
            }}
          >
            More options
          </button>
        )}
      </SaveFoot>
    </Dialog>
  );
}
