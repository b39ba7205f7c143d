import { type FormEvent, useState } from 'react';
import { Navigate, useNavigate, useSearchParams } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import type { ChosenFile } from '#components/files/upload/chosenFile.ts';
import { PictureChoice } from '#components/files/upload/PictureChoice.tsx';
import { getAvatarColor } from '#core/lib/colors.ts';
import { sameId } from '#core/lib/sameId.ts';
import { placeWithinApp } from '#core/navigation/placeWithinApp.ts';
import { saveCompanyUserProfile } from '#core/services/members.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Greets somebody who has just joined a company, and lets them choose how colleagues see them there. */
export default function WelcomePage() {
  const [query] = useSearchParams();
  const { companyUser } = useAppContext().state.userData ?? {};
  const place = placeWithinApp(query.get('redirect'));
  // The link may be another person's, or of another company than the one that they work in.
  if (!companyUser || !sameId(companyUser.id, query.get('userId'))) {
    return <Navigate to={place ?? '/'} replace />;
  }
  // Anybody can write a name into a link, so it is the member's own that counts.
  return <ProfileForm id={companyUser.id} name={companyUser.name.trim()} place={place} />;
}

interface ProfileFormProps {
  readonly id: number;
  readonly name: string;
  /** What they had wanted to see when they were invited. */
  readonly place: string | undefined;
}

function ProfileForm({ id, name, place }: ProfileFormProps) {
  const { updateItem } = useAppContext();
  const navigate = useNavigate();
  const [color, setColor] = useState(name.length >= 2 ? getAvatarColor(name) : '');
  const [picture, setPicture] = useState<ChosenFile>();
  const [isBusy, setIsBusy] = useState(false);
  const leave = () => void navigate(place ?? '/projects', { replace: true });

  async function save(event: FormEvent) {
    event.preventDefault();
    if (isBusy) return;
    setIsBusy(true);
    const answer = await saveCompanyUserProfile(id, { color }, picture);
    setIsBusy(false);
    if (!answer.success) return toastFailure(answer, 'Failed to update profile. Please try again.');
    updateItem('company_users', answer.company_user); // the session follows
    toastSuccess('Welcome! Your profile has been set up successfully.');
    leave();
  }

  return (
    <EntryCard title="Welcome to Tallowmere!" intro="Let's personalize your profile">
      <form className="flex flex-col gap-5" onSubmit={(event) => void save(event)}>
        <PictureChoice name={name} color={color} picture={picture} onChoose={setPicture} />
        <div>
          <span className="input-label">Avatar Color</span>
          <ColorPicker value={color} onChange={setColor} />
          <p className="tlm-hint">
            This color will be used for your avatar background when you don't have a profile picture.
          </p>
        </div>
        <div className="flex gap-2">
          <button type="button" className="tlm-btn btn-secondary btn-lg flex-1" disabled={isBusy} onClick={leave}>
            Skip for now
          </button>
          <button className="tlm-btn btn-primary btn-lg flex-1" aria-busy={isBusy}>
            {isBusy && <Spinner />}
            Complete Setup
          </button>
        </div>
      </form>
    </EntryCard>
  );
}
