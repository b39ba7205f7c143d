/*
 * Lets a person say whom a task waits for, either a member or the client, with an optional note,
 * and take an existing blocker away. Picking someone moves the focus to the note, so the whole
 * thing can be finished with Enter. Setting and clearing both run through one saving step, which
 * blocks a second request and closes the form on success. The store is changed after the server
 * has agreed; a refusal shows a toast and leaves the form open with what was entered.
 */
import { ChevronDown } from 'lucide-react';
import { useContext, useMemo, useRef, useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task, TaskBlocker } from '#core/records/task.ts';
import { addTaskBlocker, deleteTaskBlocker } from '#core/services/taskBlockers.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { groupWaitingOnPeople } from './groupWaitingOnPeople.ts';
import { keepBlocker } from './keepBlocker.ts';

interface WaitingOnFormProps {
  readonly taskId: Task['id'];
  readonly blocker: TaskBlocker | undefined;
  readonly taskUsers: readonly CompanyUser[];
  readonly projectUsers: readonly CompanyUser[];
  readonly companyUsers: readonly CompanyUser[];
  readonly onClose: () => void;
}

export function WaitingOnForm(props: WaitingOnFormProps) {
  const { taskId, blocker, taskUsers, projectUsers, companyUsers, onClose } = props;
  const store = useContext(StoreContext)!;
  const [chosen, setChosen] = useState<CompanyUser | 'client'>();
  const [isPicking, setIsPicking] = useState(false);
  const [note, setNote] = useState('');
  const [isSaving, setIsSaving] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  const person = chosen === 'client' ? undefined : chosen;
  // The groups carry company user ids: a project member with id 7 and company_user_id 42 is
  // offered as 42. That makes the id of a chosen person fit to be sent as blocker_user_id.
  const people = useMemo(
    () => groupWaitingOnPeople(taskUsers, projectUsers, companyUsers),
    [taskUsers, projectUsers, companyUsers],
  );

  const choose = (next: typeof chosen) => {
    setChosen(next);
    setIsPicking(false);
    // The note field is rendered whatever is chosen, so the ref is set by the time somebody can
    // pick.
    field.current!.focus();
  };
  const save = async (send: () => Promise<boolean>) => {
    // The buttons are disabled during a request, but Enter in the note field is not, so a repeated
    // send has to be turned away here.
    if (isSaving) return;
    setIsSaving(true);
    const isDone = await send();
    setIsSaving(false);
    if (isDone) onClose();
  };
  // Without a choice this does nothing, which matters for Enter: the Set button is disabled then,
  // the field is not.
  const set = () =>
    chosen &&
    save(async () => {
      const whom = chosen === 'client' ? { blocker_label: 'Client' as const } : { blocker_user_id: chosen.id };
      // A note of blanks is sent as null, while "  the logo " goes out as "the logo".
      const answer = await addTaskBlocker(taskId, { note: note.trim() || null, ...whom });
      if (answer.success) keepBlocker(store, taskId, answer.blocker);
      else toastFailure(answer, "Couldn't set waiting-on.");
      return answer.success;
    });
  const clear = () =>
    save(async () => {
      // The Clear button is rendered when there is a blocker, so one exists here.
      const answer = await deleteTaskBlocker(blocker!.id);
      if (answer.success) keepBlocker(store, taskId, undefined);
      else toastFailure(answer, "Couldn't clear waiting-on.");
      return answer.success;
    });

  return (
    <>
      <p className="tlm-menu-title p-0">Waiting on…</p>
      <div ref={focusFirst} className="flex flex-col items-start gap-1">
        <MemberPicker
          users={people}
          multiSelect={false}
          checked={person?.id}
          visible={isPicking}
          setVisible={setIsPicking}
          onSelectItem={choose}
          renderTrigger={() => (
            <span className="inline-flex items-center gap-2 py-1">
              <UserAvatar user={person} size="sm" showLastActive />
              <span className="truncate">{person?.name ?? 'Choose a person…'}</span>
              <ChevronDown className="tlm-i tlm-i-14 text-ink-3" />
            </span>
          )}
        />
        <button
          type="button"
          aria-pressed={chosen === 'client'}
          className={`tlm-target text-12 text-primary-ink ${chosen === 'client' ? 'underline' : ''}`}
          onClick={() => choose('client')}
        >
          …or the client
        </button>
      </div>
      <TextInput
        ref={field}
        size="sm"
        placeholder="Waiting on what?"
        aria-label="Waiting on what?"
        value={note}
        onChange={({ target }) => setNote(target.value)}
        onKeyDown={(event) => {
          // A held key would send again and again, and the Enter that accepts a word in an input
          // method belongs to the text, not to the form.
          if (event.key === 'Enter' && !event.repeat && !isComposing(event.nativeEvent)) void set();
        }}
      />
      <div className="flex justify-end gap-2">
        {blocker && (
          <button type="button" className="tlm-btn btn-ghost btn-sm" disabled={isSaving} onClick={clear}>
            Clear
          </button>
        )}
        <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSaving || !chosen} onClick={set}>
          Set
        </button>
      </div>
    </>
  );
}

/**
 * Defined outside the component so that its identity stays the same: React calls a ref callback
 * again whenever it changes, and an inline one would pull the focus back to the first button on
 * every keystroke.
 */
const focusFirst = (box: HTMLElement | null) => box?.querySelector('button')?.focus({ preventScroll: true });
