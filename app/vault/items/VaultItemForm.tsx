/*
 * Holds the form that adds a login to either vault or updates a shared one. Its values come from
 * ItemFormContext and go back through setForm, while the entry number tells one filled-in item
 * from the next. A submit waits its turn, seals the login with the key of the chosen scope, and
 * then creates or replaces the item; success starts a fresh entry and reloads the lists. A refusal
 * keeps the typed text, and if the stored item has changed meanwhile, the form merges it in and
 * waits for another submit.
 */
import { type ChangeEvent, type Dispatch, type SetStateAction, useContext, useId, useRef, useState } from 'react';
import { useEmptiedForm } from '#components/vault/drafts/useEmptiedForm.ts';
import { useKeepDraft } from '#components/vault/drafts/useKeepDraft.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { VaultItem, VaultLogin } from '#core/records/vault.ts';
import { useVault } from '#core/vault/useVault.ts';
import { MaskedInput } from '#ui/forms/MaskedInput.tsx';
import { RadioInput } from '#ui/forms/RadioInput.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import {
  DRAFT_PLACE,
  isChanged,
  isEditing,
  type ItemDraft,
  type ItemForm,
  ItemFormContext,
  newForm,
} from './itemForm.ts';
import { isReadable, loginOf, openItems } from './openItems.ts';
import { sealLogin } from './storeItem.ts';
import type { ProjectItemsState } from './useProjectItems.ts';

interface VaultItemFormProps extends Pick<ProjectItemsState, 'reload' | 'checkAccess'> {
  readonly projectId: Project['id'];
  /** Of the project's vault; none without access. */
  readonly sharedKey: string | undefined;
  readonly setForm: Dispatch<SetStateAction<ItemForm>>;
  /** Asks first. */
  readonly onCancel: () => void;
}

const SCOPES = [
  { value: 'shared', label: 'Shared' },
  { value: 'personal', label: 'Personal' },
] as const;

/** Adds a login to the project's vault or to the person's own, or changes a shared one. */
export function VaultItemForm({ projectId, sharedKey, setForm, reload, checkAccess, onCancel }: VaultItemFormProps) {
  const vault = useVault();
  const form = useContext(ItemFormContext);
  const id = useId();
  const element = useRef<HTMLFormElement>(null);
  const { running, run, notice } = useSubmission(element, 'Could not save item');
  const { entry, scope, typed, source } = form;
  // The entry that was last submitted. If saving entry 3 fails and the form is then filled as
  // entry 4, the notice about 3 is no longer shown.
  const [tried, setTried] = useState<number>();
  // A person who loses access while typing can still save under the personal scope, which does not
  // use the shared key.
  const isShown = sharedKey !== undefined || isChanged(form); // without access, as long as it holds something typed
  useEmptiedForm(element, isShown);
  // Gives a draft only when something typed would be lost.
  const followSave = useKeepDraft<ItemDraft>(DRAFT_PLACE, () => {
    if (!isChanged(form)) return undefined;
    // Taken along so that the reopened form still recognises its own earlier tries: an unanswered
    // new item, and blobs already sent as replacements. Without the latter, its own update could
    // look like somebody else's.
    const sent = { unanswered: form.unanswered.now(), sentBefore: [...form.sentBefore] };
    return { projectId, scope, typed, source, ...sent };
  });
  const isSaving = running !== undefined;
  // A form filled from a shared item but switched to 'personal' is not an edit: it adds a personal
  // copy.
  const edited = isEditing(form) ? source : undefined;
  // Does nothing once the form has moved on to another entry, so a late answer cannot write into
  // the next item.
  const change = (changes: Partial<ItemForm>) => setForm((now) => (now.entry === entry ? { ...now, ...changes } : now));

  async function save(): Promise<Refusal | void> {
    // A URL or notes alone are not enough.
    if (!typed.name && !typed.username && !typed.password) {
      return { message: 'Enter at least a name, username or password' };
    }
    const key = scope === 'shared' ? sharedKey : await vault.getPersonalKey();
    if (!key) return { message: 'No vault key for this project' };
    // The source comes first and the typed fields over it, so fields this client does not know
    // survive an update, while an emptied field really becomes empty.
    const login = { ...source?.login, ...typed };
    const sealed = sealLogin(vault, login, key);
    if (edited) {
      // Reads the stored item first and sends the update only if its blob is the source's or one
      // this form has sent.
      const answer = await form.replace(projectId, edited, sealed);
      if ('isChanged' in answer) return takeOver(answer.stored, key);
      if (!answer.success) return refuse(answer);
      toastSuccess('Item updated');
    } else {
      const { answer } = await form.create({ projectId, scope, login, sealed });
      if (!answer.success) return refuse(answer);
      toastSuccess(scope === 'shared' ? 'Item saved' : 'Personal item saved');
    }
    // Keeps the scope and raises the entry, say from 4 to 5; the new keys then mount fresh name
    // and password inputs. If the form was filled anew during the save, it is left alone.
    setForm((now) => (now.entry === entry ? newForm(now) : now));
    void reload();
  }

  function refuse(answer: ServiceFailure): Refusal {
    // The failure may mean that access was lost, so it is passed on before the refusal is shown.
    checkAccess(answer);
    return { ...answer, message: 'Could not save item' };
  }

  /** Somebody else was quicker: nothing of theirs is lost unseen. */
  function takeOver(stored: VaultItem | undefined, key: string): Refusal {
    void reload();
    if (!stored) {
      // Without a source the next submit creates an item instead of replacing one.
      change({ source: undefined });
      return { message: 'Somebody else has deleted this item. Add it anew to keep what you typed.' };
    }
    // The key is the shared one, since only shared items are replaced. If the stored item does not
    // open, the form and its source stay unchanged.
    const [item] = openItems([stored], vault, key);
    if (!item || !isReadable(item)) return {};
    // What was not touched here is theirs.
    const merged = loginOf((field) => (typed[field] === source?.login[field] ? item.login[field] : typed[field]));
    // Say the source had name 'Mail' and user 'a', the person typed user 'b', and the stored name
    // is now 'Mail 2': the form shows 'Mail 2' and 'b'. Where both changed a field, the typed
    // value stays. With the stored item as source, the next update matches its blob and can go
    // through.
    change({ source: item, typed: merged });
    return { message: 'Somebody else has changed this item. Update it once more to save what you typed.' };
  }

  const field = (name: keyof VaultLogin, label: string) => ({
    'aria-label': label,
    placeholder: label,
    className: 'px-3 py-[9px] text-13',
    readOnly: isSaving, // keeps the focus
    value: typed[name],
    onChange: ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      change({ typed: { ...typed, [name]: target.value } }),
  });

  // Comes after all hooks, so the component keeps its state and its draft handling while nothing
  // is drawn.
  if (!isShown) return null;
  return (
    <form
      ref={element}
      noValidate
      autoComplete="off"
      spellCheck={false} // some browsers send what they check to a server
      className="tlm-card grid gap-2 p-4 *:min-w-0 @min-[420px]:grid-cols-2"
      onSubmit={(event) => {
        event.preventDefault();
        setTried(entry);
        // A result without a refusal means saved, and followSave is told so as true.
        void run('save', () => {
          const result = inTurn(DRAFT_PLACE, save); // one from before a lock may be under way
          followSave(result.then((refusal) => !refusal));
          return result;
        });
      }}
    >
      <fieldset className="col-span-full flex h-6 items-center gap-4" disabled={isSaving}>
        <legend className="float-left font-medium">Scope</legend>
        {SCOPES.map(({ value, label }) => (
          <label key={value} className="flex items-center gap-1.5">
            <RadioInput name={id} checked={scope === value} onChange={() => change({ scope: value })} />
            {label}
          </label>
        ))}
      </fieldset>
      <TextInput key={`name ${entry}`} isFocused={form.isFocused} {...field('name', 'Name / label')} />
      <TextInput inputMode="url" {...field('url', 'URL')} />
      <TextInput autoCapitalize="none" {...field('username', 'Username')} />
      {/* The next item's password is masked again. */}
      <MaskedInput key={`password ${entry}`} {...field('password', 'Password')} />
      <TextArea
        rows={2}
        {...field('notes', 'Notes')}
        className="col-span-full field-sizing-content max-h-50 min-h-14.5 px-3 py-[9px] text-13"
      />
      {notice && tried === entry && <FailureNotice className="col-span-full">{notice}</FailureNotice>}
      <div className="col-span-full flex justify-end gap-2">
        {edited && (
          <button type="button" className="tlm-btn btn-secondary" disabled={isSaving} onClick={() => onCancel()}>
            Cancel
          </button>
        )}
        <button type="submit" className="tlm-btn btn-secondary" aria-disabled={isSaving} aria-busy={isSaving}>
          {isSaving && <Spinner size="sm" />}
          {edited ? 'Update' : 'Add'} item
        </button>
      </div>
    </form>
  );
}
