/*
 * Renders the entries of one kind as a list in which up to two forms can be open at once: one in
 * place of the row under edit, and one at the end for a new entry. Each has its own state from
 * `useFormPlace`, and the helper `form` draws either of them from that state, so a save closes
 * only the form that it came from. Rows open the edit form with their entry, while a delete goes
 * straight to the caller and touches no form.
 */
import { Plus } from 'lucide-react';
import { type ComponentType, useRef } from 'react';
import type { EntryKind, EntryOf, ResourceVault, TypedEntryOf } from './entries.ts';
import type { FormHandlers } from './EntryForm.tsx';
import { EntryItem } from './EntryItem.tsx';
import { useFormPlace } from './useFormPlace.ts';

export interface EntryRowProps<Entry> {
  readonly entry: Entry;
  readonly onEdit: () => void;
  readonly onDelete: () => void;
}

interface EntryFormProps<Kind extends EntryKind> extends FormHandlers<TypedEntryOf[Kind]> {
  /** What it begins with. */
  readonly entry: EntryOf[Kind];
}

interface EntryListProps<Kind extends EntryKind> extends Pick<ResourceVault, 'saveVaultEntry' | 'deleteVaultEntry'> {
  readonly kind: Kind;
  readonly title: string;
  readonly addLabel: string;
  readonly entries: readonly EntryOf[Kind][];
  readonly newEntry: () => EntryOf[Kind];
  readonly Row: ComponentType<EntryRowProps<EntryOf[Kind]>>;
  readonly Form: ComponentType<EntryFormProps<Kind>>;
}

/**
 * Entries are compared by this text and not as objects, since a list that is read anew holds new
 * objects. A shared entry with id 5 gives "shared 5".
 */
const keyOf = ({ isPersonal, id }: EntryOf[EntryKind]) => `${isPersonal ? 'personal' : 'shared'} ${id}`;

/** The logins or the notes of a file, with a form for one of them and another for a new one. */
export function EntryList<Kind extends EntryKind>({
  kind,
  title,
  addLabel,
  entries,
  newEntry,
  Row,
  Form,
  saveVaultEntry,
  deleteVaultEntry,
}: EntryListProps<Kind>) {
  const addButton = useRef<HTMLButtonElement>(null);
  const list = useRef<HTMLUListElement>(null);
  const words = { message: `The ${kind} that you typed will be lost.` };
  const edited = useFormPlace<EntryOf[Kind]>(words);
  const added = useFormPlace<EntryOf[Kind]>(words);

  const form = ({ onChanged, open, close }: typeof edited, entry: EntryOf[Kind]) => (
    <Form
      entry={entry}
      onChanged={onChanged}
      onCancel={() => open()}
      save={async (typed) => {
        // A save that resolves to false leaves the form open with what was typed.
        if (await saveVaultEntry(kind, typed, entry)) close(entry);
      }}
    />
  );

  // Undefined while nothing is edited, which equals no key, so each entry is then shown as a row.
  const editedKey = edited.entry && keyOf(edited.entry);
  // Somebody else may delete what is under edit here: its form stays.
  const isGone = edited.entry && !entries.some((entry) => keyOf(entry) === editedKey);
  // A vanished entry goes to the end with its old key. The heading still counts `entries`: of
  // three with one deleted under edit it says 2, above three items.
  const shown = isGone ? [...entries, edited.entry!] : entries;

  const add = () => {
    // A second press must not replace a form that is already being filled in, so it only moves the
    // focus there. That form is the last item because it is rendered after `shown`.
    if (added.entry) list.current!.querySelector<HTMLElement>('li:last-child input')!.focus();
    else added.open(newEntry());
  };

  return (
    <section className="min-w-0">
      <h3 className="flex min-h-8 items-center gap-1.5 font-semibold">
        {title} <span className="font-medium text-ink-3">({entries.length})</span>
        <button ref={addButton} type="button" className="tlm-btn btn-secondary btn-sm ml-auto" onClick={add}>
          <Plus className="tlm-i tlm-i-14" />
          {addLabel}
        </button>
      </h3>
      <ul ref={list} className="mt-2 grid gap-2">
        {shown.map((entry) => {
          // The key is the same for the row and its form, so the `EntryItem` around them stays
          // mounted when one takes the place of the other.
          const key = keyOf(entry);
          const isForm = key === editedKey;
          return (
            <EntryItem key={key} addButton={addButton} isForm={isForm}>
              {isForm ? (
                form(edited, edited.entry!)
              ) : (
                <Row entry={entry} onEdit={() => edited.open(entry)} onDelete={() => deleteVaultEntry(kind, entry)} />
              )}
            </EntryItem>
          );
        })}
        {added.entry && (
          <EntryItem key="new" addButton={addButton} isForm>
            {form(added, added.entry)}
          </EntryItem>
        )}
      </ul>
    </section>
  );
}
