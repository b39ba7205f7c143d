import { useId, useState } from 'react';
import { Dialog } from '#core/feedback/Dialog.tsx';
import { FadeOut } from '#core/feedback/FadeOut.tsx';
import { FailureNotice } from '#core/feedback/FailureNotice.tsx';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { useUnsavedChangesGuard } from '../../hooks/useUnsavedChangesGuard.ts';
import { DialogHead } from '../../overlay/DialogHead.tsx';
import { TimerProjectButton } from '../form/TimerProjectButton.tsx';
import { EditTimerFoot } from './EditTimerFoot.tsx';
import { EditTimerForm } from './EditTimerForm.tsx';
import { PlaceLink } from './PlaceLink.tsx';
import { TimerHistory } from './TimerHistory.tsx';
import { TimerOwner } from './TimerOwner.tsx';
import { useEditedTimer } from './useEditedTimer.ts';
import { useTimerDeletion } from './useTimerDeletion.tsx';

interface EditTimerModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly timerId: Timer['id'] | undefined;
  /** The timer's task, where the opener knows it. */
  readonly task?: Pick<Task, 'id' | 'title' | 'project_id'>;
  readonly onUpdateTimer?: (timer: Timer) => void;
  readonly onDeleteTimer?: (id: Timer['id']) => void;
}

/** Everything that can be changed on a timer, and what became of it so far. */
export function EditTimerModal({ isOpen, timerId, ...props }: EditTimerModalProps) {
  // Outlives the openings.
  const [activeProjectsOnly, setActiveProjectsOnly] = useState(true);
  // Openers forget the timer when they close the dialog, which then fades with what it showed.
  const [shownId, setShownId] = useState(timerId);
  if (isOpen && timerId !== shownId) setShownId(timerId);
  if (shownId === undefined) return null;
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <EditTimerDialog
        key={shownId}
        {...props}
        timerId={shownId}
        activeProjectsOnly={activeProjectsOnly}
        onActiveToggle={() => setActiveProjectsOnly(!activeProjectsOnly)}
      />
    </FadeOut>
  );
}

interface EditTimerDialogProps extends Omit<EditTimerModalProps, 'isOpen'> {
  readonly timerId: Timer['id'];
  readonly activeProjectsOnly: boolean;
  readonly onActiveToggle: () => void;
}

function EditTimerDialog({
  timerId,
  task,
  onClose,
  onUpdateTimer,
  onDeleteTimer,
  activeProjectsOnly,
  onActiveToggle,
}: EditTimerDialogProps) {
  const formId = useId();
  const { hasPage } = usePlaces();
  const { loaded, fields, isChanged, failure, retry, change, isSaving, faults, save } = useEditedTimer(timerId);
  const { isDeleting, askToDelete } = useTimerDeletion(timerId, () => {
    onDeleteTimer?.(timerId);
    onClose();
  });
  const close = useUnsavedChangesGuard(isChanged, onClose);
  const isBusy = isSaving || isDeleting;

  async function submit() {
    const saved = await save();
    if (!saved) return;
    onUpdateTimer?.(saved);
    onClose();
  }

  return (
    <Dialog
      name="Edit Timer"
      isBusy={isBusy}
      onClose={close}
      backdrop="tlm-between-drawers max-md:p-0"
      className="@container h-[calc(100dvh-150px)] max-h-none w-[calc(100%-32px)] max-w-[1400px] max-md:h-dvh max-md:w-full max-md:max-w-none max-md:rounded-none"
    >
      <DialogHead title="Edit Timer" isBusy={isBusy} onClose={close}>
        {loaded && fields && (
          <>
            <TimerProjectButton
              mostLetters={36}
              className="ml-2 h-7 rounded-chip pr-2 pl-2.5 text-12"
              projectId={fields.project_id}
              timer={loaded.timer}
              activeOnly={activeProjectsOnly}
              onActiveToggle={onActiveToggle}
              onSelect={({ id, client_id }) => change({ client_id, project_id: id, task_id: null, task_title: null })}
            />
            {fields.project_id && hasPage('/projects') && (
              <PlaceLink
                to={`/projects?id=${encodeURIComponent(fields.project_id)}`}
                label="Open this project"
                isChanged={isChanged}
                onClose={onClose}
              />
            )}
            <span className="flex-1" />
            <TimerOwner
              companyUserId={fields.company_user_id}
              isBot={loaded.timer.is_ai_assisted}
              onSelect={({ id, user_id }) => change({ company_user_id: id, user_id })}
            />
          </>
        )}
      </DialogHead>
      <div className="tlm-scrollbar min-h-0 flex-1 scroll-py-8 overflow-y-auto @min-[840px]:grid @min-[840px]:grid-cols-2 @min-[840px]:overflow-hidden">
        <div
          className="tlm-scrollbar @container scroll-py-8 @min-[840px]:overflow-y-auto"
          aria-busy={!loaded && !failure}
        >
          {loaded && fields ? (
            <EditTimerForm
              id={formId}
              fields={fields}
              onChange={change}
              onSubmit={() => void submit()}
              disabled={isBusy}
              faults={faults}
              task={task}
              fetched={loaded}
              isChanged={isChanged}
              onClose={onClose}
            />
          ) : failure ? (
            <FailureNotice className="m-6" onRetry={retry}>
              {failure}
            </FailureNotice>
          ) : (
            <FormSkeleton />
          )}
        </div>
        <section
          aria-labelledby={`${formId}-histories`}
          className="tlm-scrollbar @container border-line border-t @min-[840px]:overflow-y-auto @min-[840px]:border-t-0 @min-[840px]:border-l"
        >
          <h3 id={`${formId}-histories`} className="px-6 pt-4 pb-1 text-14 font-semibold">
            Histories
          </h3>
          <TimerHistory timerId={timerId} duration={fields?.duration} />
        </section>
      </div>
      <EditTimerFoot
        formId={loaded && formId}
        busyWith={isSaving ? 'saving' : isDeleting ? 'deleting' : undefined}
        onCancel={onClose}
        onDelete={() => void askToDelete()}
      />
    </Dialog>
  );
}

function FormSkeleton() {
  return (
    <div className="grid gap-4 px-6 pt-5">
      {['h-11', 'h-11', 'h-21', 'h-11', 'h-16', 'h-16'].map((height, at) => (
        <div key={at}>
          <div className="tlm-skeleton mb-2 h-5 w-24" />
          <div className={`tlm-skeleton ${height}`} />
        </div>
      ))}
    </div>
  );
}
