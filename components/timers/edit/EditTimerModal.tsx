/*
 * Keeps an edit dialog for one timer on screen until it has faded out, and ties loading, editing,
 * saving and deleting together inside it. The outer component remembers the last timer it was
 * given and the project filter. The inner one, keyed by the timer's id, takes its fields, draft
 * and save function from useEditedTimer. Edits from the head and the form all go through the same
 * change function, so they end up in one set of fields. Saving and deleting both tell the opener
 * first and then ask it to close. The tabs beside the form get the owner from the loaded timer but
 * the duration from the fields being edited.
 */
import { useId, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { TimerProjectButton } from '../form/TimerProjectButton.tsx';
import { DeleteTimer } from './DeleteTimer.tsx';
import { EditTimerForm } from './EditTimerForm.tsx';
import { PlaceLink } from './PlaceLink.tsx';
import { TimerOwner } from './TimerOwner.tsx';
import { type TimerTab, TimerTabs } from './TimerTabs.tsx';
import { useEditedTimer } from './useEditedTimer.ts';

/**
 * The opener needs to know only the id and the task of the timer; the other values come from the
 * record that the dialog loads by that id.
 */
interface EditTimerModalProps {
  /** As the opener has it; none closes the dialog. */
  readonly timer: Pick<Timer, 'id' | 'task_id' | 'task_title'> | undefined;
  readonly onClose: () => void;
  /**
   * Called before onClose, so the opener can still rely on its own selection while it takes in the
   * new record.
   */
  readonly onUpdateTimer?: (timer: Timer) => void;
  readonly onDeleteTimer?: (id: Timer['id']) => void;
  /** What stands beside the form at first. */
  readonly initialTab?: TimerTab;
}

/** Everything that can be changed on a timer, and what became of it so far. */
export function EditTimerModal({ timer, ...props }: EditTimerModalProps) {
  // Outlives the openings.
  const [activeProjectsOnly, setActiveProjectsOnly] = useState(true);
  // Opening with timer 5 and then passing undefined leaves 5 here: isOpen turns false, yet the
  // dialog still has a timer to draw. Passing timer 8 later replaces it, and the changed key
  // mounts a new dialog with fresh state.
  const [shown, setShown] = useState(timer); // stays while the dialog fades
  // Set during rendering, so React renders again at once with the new timer instead of painting
  // the old one first. The comparison ends this after one extra pass; without it the component
  // would render forever.
  if (timer && timer !== shown) setShown(timer);
  // True only until the first timer arrives, since nothing sets the state back to undefined. It
  // has to stay below the hooks, which must run in every render.
  if (!shown) return null;
  return (
    <FadeOut isOpen={timer !== undefined} ms={500}>
      <EditTimerDialog
        key={shown.id}
        {...props}
        timer={shown}
        activeProjectsOnly={activeProjectsOnly}
        onActiveToggle={() => setActiveProjectsOnly(!activeProjectsOnly)}
      />
    </FadeOut>
  );
}

interface EditTimerDialogProps extends EditTimerModalProps {
  /**
   * Required here, because the outer component passes the remembered timer and not its own
   * optional prop.
   */
  readonly timer: NonNullable<EditTimerModalProps['timer']>;
  readonly activeProjectsOnly: boolean;
  readonly onActiveToggle: () => void;
}

function EditTimerDialog({
  timer,
  onClose,
  onUpdateTimer,
  onDeleteTimer,
  initialTab = 'histories',
  activeProjectsOnly,
  onActiveToggle,
}: EditTimerDialogProps) {
  const formId = useId();
  // Until loaded is set, the dialog gets no save function, no head and no foot, and the body shows
  // either the skeleton or the failure with a retry. The callback passes the record on before it
  // closes the dialog.
  const { loaded, fields, isChanged, draft, failure, reload, change, save } = useEditedTimer(timer.id, (saved) => {
    onUpdateTimer?.(saved);
    onClose();
  });

  // The draft is dropped before the dialog closes, so that no unsaved input is kept for a timer
  // that is gone.
  const onDeleted = () => {
    draft.forget();
    onDeleteTimer?.(timer.id);
    onClose();
  };

  // Choosing another project also clears the task's id and title, because a task picked under the
  // old project would not fit the new one.
  return (
    <FormDialog
      title="Edit Timer"
      isChanged={isChanged}
      draft={draft}
      onClose={onClose}
      save={loaded && save}
      failureText="Save failed"
      backdrop="tlm-between-drawers max-md:p-0"
      className="@container h-[calc(100dvh-150px)] max-h-none w-[calc(100%-32px)] max-w-[1400px] max-md:h-dvh max-md:w-full max-md:max-w-none max-md:rounded-none"
      bodyClassName="tlm-scrollbar flex min-h-0 flex-1 scroll-py-8 flex-col overflow-y-auto @min-[840px]:grid @min-[840px]:grid-cols-2 @min-[840px]:overflow-hidden"
      head={
        loaded &&
        fields && (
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
            {fields.project_id && (
              <PlaceLink to={`/projects?id=${encodeURIComponent(fields.project_id)}`} label="Open this project" />
            )}
            <span className="flex-1" />
            <TimerOwner
              companyUserId={fields.company_user_id}
              isBot={loaded.timer.is_ai_assisted}
              onSelect={({ id, user_id }) => change({ company_user_id: id, user_id })}
            />
          </>
        )
      }
      foot={loaded && <DeleteTimer id={timer.id} onDeleted={onDeleted} />}
    >
      <div
        className="tlm-scrollbar @container flex-none scroll-py-8 @min-[840px]:overflow-y-auto"
        aria-busy={!loaded && !failure}
      >
        {loaded && fields ? (
          <EditTimerForm
            id={formId}
            fields={fields}
            onChange={change}
            opened={timer}
            fetched={loaded}
            isForChat={initialTab === 'chat'}
          />
        ) : failure ? (
          <FailureNotice className="m-6" onRetry={reload}>
            {failure}
          </FailureNotice>
        ) : (
          <FormSkeleton />
        )}
      </div>
      <TimerTabs
        timerId={timer.id}
        ownerId={loaded?.timer.company_user_id}
        duration={fields?.duration}
        initialTab={initialTab}
      />
    </FormDialog>
  );
}

/**
 * Grey blocks in place of the form while it loads. The list is fixed and never reordered, so the
 * index will do as a key.
 */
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
