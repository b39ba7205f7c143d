/*
 * Draws one creative with its headline and picture address as editable texts, and saves both in
 * one request. Each text has its own draft, which lasts until a save ends it. The form and the
 * picture chooser both arrive at save(), the one with a typed address if there is any, the other
 * with the address of a file uploaded just before. They share one transition, whose pending flag
 * draws the entry as busy and holds back a second submit.
 */
import { useTransition } from 'react';
import { storedAddress } from '#core/api/storedFiles.ts';
import { counted } from '#core/lib/counted.ts';
import type { Creative } from '#core/records/lead.ts';
import { uploadFiles } from '#core/services/files.ts';
import { listCreatives, saveCreative } from '#core/services/leadForms.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { CreativePicture } from './CreativePicture.tsx';
import { useCreativeField } from './useCreativeField.ts';

interface CreativeEntryProps {
  readonly creative: Creative;
  readonly onSaved: (creative: Creative) => void;
}

/** One ad: what it said, and what it looked like. */
export function CreativeEntry({ creative, onSaved }: CreativeEntryProps) {
  const { name, leads } = creative;
  const headline = useCreativeField(creative, 'headline');
  const picture = useCreativeField(creative, 'image_url');
  // Stays true until the promise given to startSaving settles, so an upload and the save after it
  // are one busy stretch.
  const [isBusy, startSaving] = useTransition();

  async function save(address: string | undefined, done: string, failure: string) {
    const latest = await listCreatives(); // both texts are saved together: a colleague's stays where nothing was typed here
    // Looked up by name, which is also what saveCreative goes by. If the list can't be loaded or
    // lacks the name, the copy from the props stands in.
    const stored = (latest.success && latest.creatives.find((one) => one.name === name)) || creative;
    // Say "Free trial" was typed as the headline and the address left alone, while a colleague
    // stored a new picture: address is undefined, so the colleague's image_url is sent back
    // unchanged.
    const saved = {
      headline: headline.isTyped ? headline.value : (stored.headline ?? ''),
      image_url: address ?? stored.image_url ?? '',
    };
    const answer = await saveCreative({ name, ...saved });
    if (!answer.success) return toastFailure(answer, failure);
    onSaved({ ...stored, ...saved });
    // Each draft is told which text was saved, since the inputs stay open to typing during the
    // request.
    headline.endSaved(saved.headline);
    picture.endSaved(saved.image_url);
    toastSuccess(done);
  }

  async function attach(file: File) {
    const answer = await uploadFiles([file]);
    // Falsy after a failed upload and also after one that lists no file; the latter has no failure
    // to pass on, hence the empty object.
    const path = answer.success && answer.files[0]?.file_path;
    if (!path) return toastFailure(answer.success ? {} : answer, 'Upload failed');
    const address = storedAddress(path);
    picture.type(address); // "Save" tries again when this fails
    // The address is handed over, as picture.value in this closure is still the one from before
    // the upload.
    await save(address, 'Image attached.', "Couldn't attach that image");
  }

  const hasTyped = headline.isTyped || picture.isTyped;
  return (
    <li className="flex gap-4 border-t border-line py-4 first:border-0 first:pt-0 last:pb-0">
      <CreativePicture
        name={name}
        address={picture.value}
        isBusy={isBusy}
        onChoose={(file) => startSaving(() => attach(file))}
      />
      <form
        className="grid min-w-0 flex-1 gap-2"
        onSubmit={(event) => {
          event.preventDefault();
          // Checked here too, because aria-disabled does not stop a click, and Enter in a text
          // submits as well.
          if (!hasTyped || isBusy) return;
          // To save(), undefined means "keep the stored address", while an empty string is a
          // value: clearing the field saves an empty address.
          const address = picture.isTyped ? picture.value : undefined;
          startSaving(() => save(address, `Saved ${name}.`, "Couldn't save that"));
        }}
      >
        <p className="wrap-anywhere">
          <b className="font-semibold">{name}</b> <span className="text-12 text-ink-3">{counted(leads, 'lead')}</span>
        </p>
        <TextInput
          size="sm"
          aria-label={`Headline of ${name}`}
          placeholder="Headline — what it actually said"
          value={headline.value}
          onChange={({ target }) => headline.type(target.value)}
        />
        <div className="flex gap-2">
          <TextInput
            size="sm"
            inputMode="url"
            className="min-w-0 flex-1"
            aria-label={`Picture address of ${name}`}
            placeholder="Or paste an image URL"
            value={picture.value}
            onChange={({ target }) => picture.type(target.value)}
          />
          <button
            type="submit"
            className="tlm-btn btn-secondary"
            aria-disabled={!hasTyped || isBusy}
            aria-busy={isBusy}
          >
            {isBusy ? 'Saving…' : 'Save'}
          </button>
        </div>
      </form>
    </li>
  );
}
