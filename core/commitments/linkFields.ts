import { firstTokenId } from '../lib/commitmentText.ts';
import type { Commitment } from '../records/planning.ts';

type LinkFields = Pick<Commitment, 'made_to_company_user_id' | 'project_id' | 'client_id' | 'task_id'>;

/**
 * Whom and what a commitment's text names first, as the server wants it sent along with the text. Of an edited text, what
 * its `former` one named otherwise: a task that was made of the commitment stands in neither, and stays.
 */
export function linkFields(description: string, former?: string): Partial<LinkFields> {
  const named = namedIn(description);
  if (former === undefined) return named;
  const before = Object.values(namedIn(former));
  return Object.fromEntries(Object.entries(named).filter(([, id], at) => id !== before[at]));
}

function namedIn(description: string): LinkFields {
  const person = firstTokenId(description, '@');
  return {
    made_to_company_user_id: person === null ? null : Number(person),
    project_id: firstTokenId(description, ':'),
    client_id: firstTokenId(description, ';'),
    task_id: firstTokenId(description, '#'),
  };
}
