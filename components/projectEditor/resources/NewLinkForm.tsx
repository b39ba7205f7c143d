/*
 * Adds a link to the open project from an address and an optional label. Saving checks the address
 * before anything is sent; once the entry is added, the form closes and the new entry opens. What
 * is typed is kept as a draft for this project.
 */
import { NO_ADDRESS, typedAddress } from '#core/lib/linkAddress.ts';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useOpenProject } from '../openProject.ts';
import { useAddEntry } from './useAddEntry.ts';

const BLANK = { url: '', label: '' };
const PARTS = [
  { label: 'Link', fields: ['url', 'label'], words: ({ url, label }: typeof BLANK) => `${label} ${url}` },
] as const;

export const NEW_LINK = 'Add link';

/** Opens the new link, so that its login can be typed at once. */
export function NewLinkForm({ onClose }: { readonly onClose: () => void }) {
  const { projectId, openResource } = useOpenProject();
  const [form, change, draft] = useFormDraft(NEW_LINK, BLANK, { of: projectId, parts: PARTS, isNew: true });
  // Runs with the entry that was added, so a failed attempt leaves the form open.
  const add = useAddEntry(draft, (entry) => {
    onClose();
    openResource(entry);
  });

  async function save() {
    if (!form.url.trim()) return { errors: { url: 'URL is required' } };
    const url = typedAddress(form.url);
    if (!url) return { errors: { url: NO_ADDRESS } };
    return add({ type: 'link', url, label: form.label.trim() || form.url.trim() }, 'Link added');
  }

  return (
    <NewEntryForm
      title={NEW_LINK}
      saveLabel={NEW_LINK}
      busyLabel="Adding…"
      isChanged={Boolean(form.url.trim() || form.label.trim())}
      draft={draft}
      save={save}
      failureText="Failed to add link"
      onClose={onClose}
    >
      <TextField
        name="url"
        label="URL"
        type="url"
        placeholder="https://example.com/page"
        isFocused
        value={form.url}
        onChange={(url) => change({ url })}
      />
      <TextField
        name="label"
        label="Label"
        placeholder="Label (optional)"
        value={form.label}
        onChange={(label) => change({ label })}
      />
    </NewEntryForm>
  );
}
