/*
 * Draws the dialog that creates a vendor, and carries out the saving. What is typed lives in a
 * form draft, the chosen photo in a state beside it. `create` checks the name, sends the vendor
 * through `addVendorOnce` and hands the new record to the page, which closes the dialog; the photo
 * follows on its own. If an answer was lost, `useLookAfterwards` has the members loaded anew once
 * the dialog is gone.
 */
import { useState } from 'react';
import type { ChosenFile } from '#components/files/upload/chosenFile.ts';
import { PictureChoice } from '#components/files/upload/PictureChoice.tsx';
import { keptAsText } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { AvatarColorField } from '../AvatarColorField.tsx';
import { isNamed, namedInColor } from '../namedInColor.ts';
import { useLookAfterwards } from '../useLookAfterwards.ts';
import { addVendorOnce, type NewVendor } from './addVendorOnce.ts';
import { storePhoto } from './storePhoto.ts';
import { VENDORS_HELP } from './vendorsHelp.ts';

interface AddVendorModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Takes the vendor in, and closes the dialog. */
  readonly onCreated: (vendor: CompanyUser) => void;
  /** The vendor has a photo now. */
  readonly onPhoto: (vendor: CompanyUser) => void;
  /** Loads the members anew. */
  readonly reload: () => unknown;
}

/** Adds somebody who never signs in, but whose time is tracked. */
export function AddVendorModal({ isOpen, ...props }: AddVendorModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <AddVendorDialog {...props} />
    </FadeOut>
  );
}

type Form = NewVendor['vendor'];

const BLANK: Form = { name: '', email: '', color: '' };
/**
 * Name and colour form one part because typing a name can set the colour too: "J" changes the name
 * alone, "Jo" also brings a colour, and "Joe" keeps that one.
 */
const PARTS: readonly FormPart<Form>[] = [
  { label: 'Name', fields: ['name', 'color'], words: ({ name }) => name },
  { label: 'Email', fields: ['email'] },
];

function AddVendorDialog({ onClose, onCreated, onPhoto, reload }: Omit<AddVendorModalProps, 'isOpen'>) {
  const people = useAppContext().state.company_users;
  const [form, change, draft] = useFormDraft('Add Vendor', BLANK, { parts: PARTS, isNew: true });
  const [photo, setPhoto] = useState<ChosenFile>();
  const noteEnd = useLookAfterwards(reload);
  const { name, email, color } = form;

  // Returns something only when the vendor wasn't added: an error for the name field, or the
  // explained failure. A name of nothing but spaces counts as missing, and no request is sent for
  // it.
  const create = async () => {
    if (!name.trim()) return { errors: { name: 'Vendor name is required.' } };
    // Taken before the request, since the store may hold the new vendor afterwards.
    const known = people.map(({ id }) => id);
    const { outcome, answer } = await addVendorOnce(keptAsText<NewVendor>(draft.sent))({ vendor: form, known });
    if (outcome !== 'done') {
      // A lost answer is remembered even if a later try is refused outright, because the first one
      // may have added the vendor.
      noteEnd(answer);
      return explained(answer);
    }
    // Has to come before `onCreated`, which closes the dialog: a doubt left from an earlier try
    // would otherwise load the list again for nothing.
    noteEnd(undefined);
    draft.forget();
    toastSuccess('Vendor added.');
    onCreated(answer.company_user);
    // The photo needs the created record, so it can only come second. Nobody waits for it: the
    // dialog closes meanwhile, and `onPhoto` puts the vendor with the photo into the store later.
    if (photo) void storePhoto(answer.company_user, photo, onPhoto);
  };

  // The colour alone doesn't make the form changed. If "Jo" is typed and deleted again, the colour
  // it brought stays, yet nothing counts as entered.
  return (
    <FormDialog
      title="Add Vendor"
      className={`w-[480px] tlm-card-fields ${FULL_ON_PHONES}`}
      isChanged={name !== '' || email !== '' || photo !== undefined}
      draft={draft}
      onClose={onClose}
      save={create}
      saveLabel="Create"
      failureText="Failed to add vendor."
    >
      <p className="text-12 text-ink-2">{VENDORS_HELP}</p>
      <TextField
        name="name"
        label="Name"
        required
        isFocused
        autoComplete="off"
        value={name}
        onChange={(typed) => change(namedInColor(typed, color, people))}
      />
      <TextField
        name="email"
        label="Email"
        type="email"
        autoComplete="off"
        value={email}
        onChange={(typed) => change({ email: typed })}
      />
      <FormField name="user_role" label="Role" value="worker">
        {(control) => (
          <SelectInput {...control} disabled value="worker">
            <option value="worker">Vendor</option>
          </SelectInput>
        )}
      </FormField>
      <div>
        <PictureChoice name={name} color={color} picture={photo} onChoose={setPhoto} />
        <span className="tlm-hint">
          Optional: Upload a profile picture or use the generated avatar with your chosen color.
        </span>
      </div>
      <AvatarColorField
        label="Avatar Color"
        hint={
          isNamed(name)
            ? 'Color auto-assigned to avoid duplicates. Click to customize.'
            : 'Color will be auto-assigned after entering at least 2 characters.'
        }
        color={color}
        onChoose={(chosen) => change({ color: chosen })}
      />
    </FormDialog>
  );
}
