import { InvitationForm } from '#components/entry/InvitationForm.tsx';
import { acceptInvite, getInviteData } from '#core/services/signIn.ts';

export default function AcceptInvitePage() {
  return (
    <InvitationForm
      lookUp={getInviteData}
      accept={acceptInvite}
      nextPage={({ company_user, user }, name) =>
        `/welcome?${new URLSearchParams({ name, userId: String(company_user?.id ?? user?.id ?? '') })}`
      }
    />
  );
}
