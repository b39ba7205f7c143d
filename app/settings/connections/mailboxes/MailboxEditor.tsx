/*
 * Connects a new mailbox or changes a stored one, and can try the settings out before they are
 * saved. What is typed lives in a draft and the password in plain state; joined as `form`, they
 * feed the checks, the test and the save. A stored mailbox is loaded afresh and then corrected,
 * while a new one is connected in a way that can be repeated after a lost answer. Both buttons
 * share one submission, whose errors reach the fields by context. If a save finds the mailbox
 * gone, the same form goes on as one for a new mailbox.
 */
import { X } from 'lucide-react';
import { useLayoutEffect, useRef, useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { needsPasswordAgain } from '#core/lib/needsPasswordAgain.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { MailConnection } from '#core/records/settings.ts';
import {
  getMailConnections,
  testMailConnection,
  testMailSettings,
  updateMailConnection,
} from '#core/services/mailConnections.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialogContext } from '#ui/dialogs/useFormDialog.ts';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { bringIntoView } from '#ui/overlay/bringIntoView.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { connectMailboxOnce } from './connectMailboxOnce.ts';
import { ReadingFields, SendingFields } from './MailboxFields.tsx';
import { faultIn, NEW_MAILBOX, PARTS, toCorrection, toMailboxForm, toMailConnection } from './mailboxForm.ts';
import { type Outcome, TestOutcome } from './TestOutcome.tsx';

/**
 * Goes with a refused save, and also with a test that the form's own check stops, as both pass
 * through `refuse`.
 */
const FAILED = 'Failed to save mailbox connection';

interface MailboxEditorProps {
  /** None for a new one. */
  readonly mailbox: MailConnection | undefined;
  /** All that there are. */
  readonly mailboxes: readonly MailConnection[];
  readonly reload: () => Promise<void>;
  /** Gets a mailbox as it is after a test. */
  readonly onTested: (mailbox: MailConnection | undefined) => void;
  /** Unasked. */
  readonly onClose: () => void;
}

/** Connects a mailbox, or changes one. What is typed outlives the page, but for the password, which is kept nowhere. */
export function MailboxEditor({ mailbox, mailboxes, reload, onTested, onClose }: MailboxEditorProps) {
  const element = useRef<HTMLFormElement>(null);
  const { running, run, errors } = useSubmission(element, FAILED);
  const isBusy = running !== undefined;
  // The values that typing is measured against, both for unsaved changes and for whether the
  // stored password still does.
  const { opened, correct } = useCorrection(PARTS, mailbox ? toMailboxForm(mailbox) : NEW_MAILBOX);
  const [typed, change, draft] = useFormDraft('Mailbox', opened, {
    of: mailbox?.id ?? 'new',
    parts: PARTS,
    isNew: !mailbox,
  });
  // Starts empty even where one is stored, as the record only tells that there is one. It is no
  // part of the draft, so a draft that comes back needs it typed again.
  const [password, setPassword] = useState('');
  const form = { ...typed, password };
  // Set once a save finds the mailbox missing on the server. `edited` is then undefined although
  // the prop is still there, so the title, the button and the next save become those of a new
  // mailbox.
  const [isGone, setIsGone] = useState(false);
  const [outcome, setOutcome] = useState<Outcome>();
  const edited = isGone ? undefined : mailbox;
  const hasSavedPassword = edited?.has_password === true;
  // A blank password passes the check only while this holds. It ends when the typed settings
  // differ from the opened ones in a way that asks for the password again, or when the mailbox is
  // gone and nothing is stored any more.
  const keepsPassword = hasSavedPassword && !needsPasswordAgain(toMailConnection(opened), toMailConnection(form));
  // `form` includes the password, so typing nothing else already counts as a change. A mailbox
  // that is gone counts as well, even with untouched fields, because closing would drop what is
  // left of it here.
  const isChanged = isGone || !isEqualObject(form, opened) || draft.outdated.length > 0;
  const guard = useUnsavedChangesGuard(isChanged, undefined, false, draft.forget);
  useBusyFocus(element, isBusy);
  useLayoutEffect(() => passFocusOn(element.current), []);
  useLayoutEffect(() => bringIntoView(element.current), []);
  // Runs with each new set of errors, after the fields have been drawn with them. The form is
  // rendered in every case, so the ref is set by then.
  useLayoutEffect(() => focusFault(element.current!), [errors]);

  // Shows the refusal and hands it back, so that a caller can return it to the submission, which
  // passes field errors on to the inputs.
  const refuse = (refusal: Refusal): Refusal => {
    toastFailure(refusal, FAILED);
    return refusal;
  };

  /** The whole record goes to the server: what another window has changed since is in it. */
  const correctMailbox = ({ id }: MailConnection) => {
    // Filled by `load` and read by `send`, which therefore relies on a successful load before it.
    let found: MailConnection | undefined;
    return correct({
      form: typed,
      change,
      async load() {
        const now = await getMailConnections(new AbortController().signal); // with one it shares no older answer
        if (!now.success) return now;
        found = now.connections.find((one) => one.id === id);
        if (found) return { success: true, newest: toMailboxForm(found) };
        // Only a list that did arrive and lacks this id means gone. A failed request has returned
        // above and leaves the form tied to its mailbox.
        setIsGone(true);
        return GONE;
      },
      // `newest` is made from the stored record, which carries no password, so the typed one is
      // put in here.
      send: (newest, changes) => updateMailConnection(id, toCorrection({ ...newest, password }, changes, found!)),
    });
  };

  async function save(): Promise<Refusal | void> {
    const fault = faultIn(form, keepsPassword);
    if (fault) return refuse(fault);
    // Tells a mailbox made by an earlier try, whose answer was lost, from one that was there
    // before: with 1 and 2 known, a match with id 3 is the one just made.
    const known = mailboxes.map(({ id }) => id);
    const answer = edited
      ? await correctMailbox(edited)
      : (await connectMailboxOnce(draft.sent)({ mailbox: toMailConnection(form), known })).answer;
    if (!answer.success) {
      // After a lost answer the change may have been saved all the same, and a mailbox that is
      // gone may still be listed; both call for a fresh list. `GONE` is recognized by identity, so
      // `load` has to return that very object.
      if (isUnanswered(answer) || answer === GONE) void reload();
      return refuse(explained({ ...answer, message: answer.error || answer.message }));
    }
    // The list is awaited before the form closes, so the saved mailbox is in its row by then.
    // Closing skips the guard, as nothing unsaved is left.
    draft.forget();
    await reload();
    toastSuccess(edited ? 'Mailbox updated' : 'Mailbox connected');
    onClose();
  }

  // Tries what is typed, not what is stored. A blank password is left out of the settings, so a
  // stored mailbox is tested by its id, under which the server has the saved one.
  async function tryOut(): Promise<Refusal | void> {
    const fault = faultIn(form, keepsPassword);
    if (fault) return refuse(fault);
    setOutcome(undefined);
    const settings = toMailConnection(form);
    const answer = await (edited ? testMailConnection(edited.id, settings) : testMailSettings(settings));
    // Comes before the look at success, since a failed test can bring a changed record, too.
    onTested(answer.connection);
    if (answer.success) {
      return setOutcome({ isGood: true, text: answer.message || 'Connected', count: answer.mailbox_count });
    }
    if (!answer.signedOut) setOutcome({ isGood: false, text: explained(answer).message || 'Connection failed' });
    // Only field errors go back. The message already stands in the form, so there is no toast as
    // in `refuse`.
    return answer.errors && { errors: answer.errors };
  }

  // The draft knows nothing of the password, so it has to be emptied separately.
  const beginAnew = () => {
    draft.beginAnew();
    setPassword('');
  };
  const title = edited ? 'Edit mailbox' : 'Add a mailbox';
  const close = () => guard(onClose);
  return (
    <FormDialogContext value={{ running, run }}>
      <FieldErrorsContext value={errors}>
        <form
          ref={element}
          aria-label={title}
          noValidate
          autoComplete="off"
          tabIndex={-1}
          className="@container mt-3 scroll-mt-[calc(var(--app-top-offset)+12px)] scroll-mb-[calc(var(--app-bottom-offset,0px)+12px)] rounded-card bg-canvas p-4 text-13 outline-none max-md:-mx-2"
          onSubmit={(event) => event.preventDefault()}
        >
          <header className="mb-3 flex items-center justify-between gap-2">
            <h3 className="font-semibold">{title}</h3>
            <IconButton Icon={X} label="Close" disabled={isBusy} onClick={close} />
          </header>
          {draft.isBack && isChanged && (
            <div className="-mx-6 -mt-3 mb-3">
              <DraftNotice draft={{ ...draft, beginAnew }} isBusy={isBusy} />
            </div>
          )}
          <div inert={isBusy}>
            <ReadingFields
              form={form}
              hasSavedPassword={hasSavedPassword}
              keepsPassword={keepsPassword}
              onChange={change}
              onPassword={setPassword}
            />
            <SendingFields form={form} onChange={change} />
          </div>
          <div role="status" className="my-3 empty:hidden">
            {outcome && <TestOutcome {...outcome} />}
          </div>
          <footer className="mt-3 flex flex-wrap items-center gap-2">
            <FormAction type="submit" className="btn-primary" work={save} busyLabel="Saving…">
              {edited ? 'Save changes' : 'Connect mailbox'}
            </FormAction>
            <FormAction className="btn-secondary" work={tryOut} busyLabel="Testing…">
              Test connection
            </FormAction>
            <button type="button" className="tlm-btn btn-ghost" disabled={isBusy} onClick={close}>
              Cancel
            </button>
          </footer>
        </form>
      </FieldErrorsContext>
    </FormDialogContext>
  );
}

/** What was typed can be connected anew. */
const GONE: ServiceFailure = {
  success: false,
  status: 404,
  message: 'This mailbox has been disconnected meanwhile. Connect it anew to keep what you typed.',
};
