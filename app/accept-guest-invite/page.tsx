import { InvitationForm } from '#components/entry/InvitationForm.tsx';
import { acceptGuestInvite, getGuestInviteData } from '#core/services/signIn.ts';

export default function AcceptGuestInvitePage() {
  return <InvitationForm lookUp={getGuestInviteData} accept={acceptGuestInvite} />;
}
