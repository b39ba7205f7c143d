import { type Creation, createOnce, keptAsText } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { Invitation } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Acceptance } from '#core/services/signIn.ts';

/** The new member, where the answer names them. */
export interface Joined {
  /** The answer was lost, and the link is closed by now: it may have been withdrawn as well. */
  readonly isUnsure?: true;
  readonly user?: { readonly id: number };
  readonly company_user?: { readonly id: number };
}

export interface InvitationRequests {
  readonly lookUp: (email: string, token: string, signal?: AbortSignal) => Promise<ServiceResult<{ data: Invitation }>>;
  readonly accept: (data: Acceptance) => Promise<ServiceResult<Joined>>;
}

/** An acceptance without an answer: to which company. It outlives the page, since it may have used up the link. */
export const unansweredJoin = (token: string) =>
  keptAsText<{ readonly company: string | undefined }>({
    now: () => readStored(`invitation ${token}`) ?? undefined,
    set: (text) => writeStored(`invitation ${token}`, text ?? null),
  });

/** Accepts an invitation. Where the answer to a try is lost and the link is closed by now, that try has probably worked. */
export async function joinOnce(
  { lookUp, accept }: InvitationRequests,
  sent: Acceptance,
  company: string | undefined,
): Promise<Creation<Joined>> {
  const unanswered = unansweredJoin(sent.token);
  const findUse = async (): Promise<ServiceResult<Joined> | undefined> => {
    const invitation = await lookUp(sent.email, sent.token);
    if (invitation.success) return undefined;
    return isUnanswered(invitation) ? invitation : { success: true, isUnsure: true };
  };
  const join = createOnce<{ readonly company: string | undefined }, Joined>(() => accept(sent), findUse, unanswered);

  const wasTried = unanswered.now() !== undefined;
  const first = await join({ company });
  if (first.outcome === 'done' || (first.outcome === 'refused' && !wasTried)) return first;
  const again = first.outcome === 'unknown' ? await join({ company }) : first;
  if (again.outcome !== 'refused' || again.answer.errors) return again;
  // The former try may have come through while this one was on its way.
  const use = await findUse();
  return use?.success ? { outcome: 'done', answer: use } : again;
}
