import { firstTokenId } from '../lib/commitmentText.ts';
import type { Commitment } from '../records/planning.ts';

type LinkFields = Pick<Commitment, 'made_to_company_user_id' | 'project_id' | 'client_id' | 'task_id'>;

/** Whom and what a commitment's text names first, as the server wants it sent along with the text. */
export function linkFields(description: string): LinkFields {
  const person = firstTokenId(description, '@');
  return {
    made_to_company_user_id: person === null ? null : Number(person),
    project_id: firstTokenId(description, ':'),
    client_id: firstTokenId(description, ';'),
    task_id: firstTokenId(description, '#'),
  };
}
