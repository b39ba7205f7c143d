import { TriangleAlert } from 'lucide-react';
import type { CompanyUser } from '#core/records/person.ts';

export interface Payee {
  readonly id: CompanyUser['id'];
  readonly name: string;
  /** Whether nobody has said yet what some of their time earns. */
  readonly lacksRate: boolean;
}

/** Names those whose time earns nothing because nobody has set their rate, and leads there. */
export function MissingRates({ people }: { readonly people: readonly Payee[] }) {
  if (people.length === 0) return null;
  return (
    <p className="tlm-notice is-warning mb-4">
      <TriangleAlert className="tlm-i" />
      <span className="min-w-0 flex-1">
        No rate yet:{' '}
        {people.map(({ id, name }, at) => (
          <span key={id}>
            {at > 0 && ', '}
            <a
              href={`/users?company_user_id=${id}`}
              target="_blank"
              rel="noopener"
              className="tlm-target font-medium text-primary-ink hover:underline"
            >
              {name}
            </a>
          </span>
        ))}
        . For unpaid work, set 0.
      </span>
    </p>
  );
}
