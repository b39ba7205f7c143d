import type { Mail } from './call.ts';

type Letter = Omit<Mail, 'sent_at'>;

/** What an invitation tells: who asks whom to join which company, and the token that proves it. */
interface Invitation {
  readonly email: string;
  readonly token: string;
  readonly inviter: string;
  readonly company: string;
}

/** Spares people a refusal: an invitation changes no password. */
const KNOWN_ALREADY = 'If you have an account with this address already, enter its password.';

export function memberInvitation({ email, token, inviter, company }: Invitation): Letter {
  return {
    to: email,
    subject: `${inviter} invites you to ${company}`,
    text: `Choose a name and a password, and you are in: ${company} works together in Tallowmere. ${KNOWN_ALREADY}`,
    link: `/accept-invite?${new URLSearchParams({ token, email })}`,
  };
}

/** To a client's guest, who has an account and is to work in the company from now on. */
export function teamInvitation(invitation: Invitation): Letter {
  const { inviter, company } = invitation;
  return {
    ...memberInvitation(invitation),
    subject: `${inviter} invites you into the team of ${company}`,
    text: `So far you are a guest of ${company}. Accept with the password that signs you in, and you are one of its team.`,
  };
}

export function guestInvitation({ email, token, inviter, company }: Invitation): Letter {
  return {
    to: email,
    subject: `${inviter} invites you as a guest of ${company}`,
    text: `You will see the projects that ${company} does for you, and can talk with the team there. ${KNOWN_ALREADY}`,
    link: `/accept-guest-invite?${new URLSearchParams({ token, email })}`,
  };
}

/** Offers a client the company that `inviter` has kept for it. */
export function claimInvitation({ email, token, inviter, company }: Invitation): Letter {
  return {
    to: email,
    subject: `Run ${company} yourself`,
    text: `${inviter} offers you ${company} as a workspace of your own. What you already share stays shared.`,
    link: `/claim/${encodeURIComponent(token)}`,
  };
}

export function passwordReset({ email, token }: Pick<Invitation, 'email' | 'token'>): Letter {
  return {
    to: email,
    subject: 'Choose a new password',
    text: 'Somebody asked for a new password for this address. If it was not you, nothing needs to be done.',
    link: `/reset-password/${encodeURIComponent(token)}`,
  };
}

/** To the former address. It has no link, since somebody else may read that mailbox by now. */
export function addressChanged({ former, next }: { readonly former: string; readonly next: string }): Letter {
  return {
    to: former,
    subject: 'You sign in with another address now',
    text: `Your account has the address ${next} from now on; ${former} no longer signs you in. If it was not you, tell the owner of your company or Tallowmere's support at once.`,
  };
}
