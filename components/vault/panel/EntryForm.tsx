import { type KeyboardEvent, type ReactNode, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useEmptiedForm } from '../drafts/useEmptiedForm.ts';
import { useKeepDraft } from '../drafts/useKeepDraft.ts';
import { useOpenedDraft } from '../drafts/useOpenedDraft.ts';
import type { EntryKind, EntryOf } from '../entries/entries.ts';

/** What its list gives a form. */
export interface FormHandlers<Typed> {
  /** Names the form among all of the vault. */
  readonly place: string;
  /** Closes the form once the entry is saved. Resolves to whether it was. */
  readonly save: (typed: Typed) => Promise<boolean>;
  /** Told whether something typed would be lost with the form. */
  readonly onChanged: (isChanged: boolean) => void;
  readonly onCancel: () => void;
}

interface EntryFormProps<Typed> extends Omit<FormHandlers<Typed>, 'save'> {
  /** Also resolves to what is wrong with the fields. */
  readonly save: (typed: Typed) => Promise<boolean | FieldErrors>;
  readonly name: string;
  readonly entry: EntryOf[EntryKind];
  readonly initial: Typed;
  readonly children: (typed: Typed, change: (fields: Partial<Typed>) => void) => ReactNode;
}

/** What is kept of a form through a lock. */
export interface EntryDraft {
  /** As the form began with it. */
  readonly entry: EntryOf[EntryKind];
  readonly fields: object;
}

/** A form in the place of a login or note. All that is typed stays there alone until it is saved or given up. */
export function EntryForm<Typed extends { readonly isPersonal: boolean }>({
  place,
  name,
  entry,
  initial,
  save,
  onChanged,
  onCancel,
  children,
}: EntryFormProps<Typed>) {
  const form = useRef<HTMLFormElement>(null);
  const switchId = useId();
  const [isSaving, setIsSaving] = useState(false);
  const [errors, setErrors] = useState<FieldErrors>({});
  const [first] = useState(initial); // somebody else may change the entry meanwhile
  const kept = useOpenedDraft<EntryDraft>(place);
  const [typed, setTyped] = useState((kept?.fields as Typed | undefined) ?? initial);
  const isChanged = !isEqualObject(typed, first);
  const followSave = useKeepDraft<EntryDraft>(place, () => (isChanged ? { entry, fields: typed } : undefined));
  // What is typed while it is saved would be lost with the form. Drawn anew, the field shows what it had.
  const change = (fields: Partial<Typed>) => setTyped((now) => ({ ...now, ...(!isSaving && fields) }));

  useEmptiedForm(form);
  useLayoutEffect(() => void form.current!.scrollIntoView({ block: 'nearest' }), []);
  useLayoutEffect(() => focusFault(form.current!), [errors]);
  useEffect(() => {
    onChanged(isChanged);
    return () => onChanged(false);
  }, [isChanged, onChanged]);

  async function submit() {
    if (isSaving) return;
    setIsSaving(true);
    try {
      const result = save(typed);
      followSave(result.then((isSaved) => isSaved === true));
      const errors = await result;
      setErrors(typeof errors === 'object' ? errors : {});
    } finally {
      setIsSaving(false);
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    event.stopPropagation(); // the viewer around it stays
    if (!isSaving) onCancel();
  }

  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- it hears what is done in its fields
    <form
      ref={form}
      aria-label={name}
      spellCheck={false} // some browsers send what they check to a server
      className="@container tlm-card px-4 py-3"
      onKeyDown={onKeyDown}
      onSubmit={(event) => {
        event.preventDefault();
        void submit();
      }}
    >
      {/* Who clicks its text and does not look again would share what is personal. */}
      <label htmlFor={switchId} className="inline-block">
        <ToggleSwitch
          id={switchId}
          text="Personal (only visible to me)"
          className="*:last:text-13 *:last:font-normal"
          isChecked={typed.isPersonal}
          onToggle={() => change({ isPersonal: !typed.isPersonal } as Partial<Typed>)}
        />
      </label>
      <div className="mt-2 grid grid-cols-2 items-start gap-2 @max-md:grid-cols-1">
        <FieldErrorsContext value={errors}>{children(typed, change)}</FieldErrorsContext>
      </div>
      <div className="mt-2 flex justify-end gap-2">
        <button type="button" className="tlm-btn btn-secondary" disabled={isSaving} onClick={onCancel}>
          Cancel
        </button>
        <button type="submit" className="tlm-btn btn-primary relative min-w-16" aria-busy={isSaving}>
          <span className={isSaving ? 'opacity-0' : ''}>Save</span>
          {isSaving && (
            <span className="absolute inset-0 grid place-items-center">
              <Spinner />
            </span>
          )}
        </button>
      </div>
    </form>
  );
}
