import { useState } from 'react';
import type { ChosenFile } from '#components/files/upload/chosenFile.ts';
import { DEFAULT_USER_COLOR } from '#core/lib/colors.ts';
import type { SessionCompanyUser, UserData } from '#core/records/person.ts';
import { KeptFieldsNotice } from '#ui/forms/KeptFieldsNotice.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { CompanyProfile } from './CompanyProfile.tsx';
import { GlobalProfile } from './GlobalProfile.tsx';
import { useTypedField } from './useTypedField.ts';

interface ProfileFormsProps {
  readonly session: UserData;
  readonly member: Partial<SessionCompanyUser>;
  readonly company: string;
}

/** What a person will look like: a picture of theirs, or else none. */
export interface Picture {
  readonly file?: ChosenFile;
  readonly isRemoved?: true;
}

const AS_IT_IS: Picture = {};

/** How the person is known: everywhere, and in this company. One of the two is saved at a time. */
export function ProfileForms({ session, member, company }: ProfileFormsProps) {
  const name = useTypedField('Full Name', member.name ?? '');
  const email = useTypedField('Email Address', member.email ?? '');
  const color = useTypedField('Avatar Color', member.color || DEFAULT_USER_COLOR);
  const [picture, setPicture] = useState(AS_IT_IS);
  const [isSaving, setIsSaving] = useState(false);
  const fields = [name, email, color];
  const isChanged = picture !== AS_IT_IS || fields.some(({ typed }) => typed);
  useUnsavedChangesGuard(isChanged, undefined, false, () => fields.forEach(({ forget }) => forget()));
  const saving = { isBusy: isSaving, onBusy: setIsSaving };
  return (
    <>
      <div className="-mb-4 empty:hidden">
        <KeptFieldsNotice fields={fields} isBusy={isSaving} />
      </div>
      <GlobalProfile
        {...saving}
        session={session}
        name={name}
        email={email}
        color={color.text}
        picture={picture}
        onPicture={(next = AS_IT_IS) => setPicture(next)}
      />
      <CompanyProfile {...saving} id={member.id} company={company} name={name.text} color={color} />
    </>
  );
}
