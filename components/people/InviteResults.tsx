import { Info } from 'lucide-react';
import type { InviteReport } from '#core/records/person.ts';
import { describeInvites } from './invitees.ts';

const BADGES = new Map([
  ['invited', { look: 'badge-success', text: 'invited' }],
  ['skipped_existing', { look: '', text: 'already in company' }],
  ['invalid', { look: 'badge-danger', text: 'invalid' }],
]);
const FAILED = { look: 'badge-warning', text: 'failed' };

/** What became of each invitation. */
export function InviteResults({ report: { totals, results } }: { readonly report: InviteReport }) {
  return (
    <>
      <p className="tlm-notice">
        <Info className="tlm-i" />
        {describeInvites(totals)}
      </p>
      <table className="tlm-table">
        <thead className="max-sm:hidden">
          <tr>
            <th>Email</th>
            <th>Status</th>
            <th>Message</th>
          </tr>
        </thead>
        <tbody>
          {results.map(({ email, status, message }, at) => {
            const { look, text } = BADGES.get(status) ?? FAILED;
            return (
              <tr
                key={at}
                className="max-sm:flex max-sm:flex-wrap max-sm:gap-x-3 max-sm:gap-y-1 max-sm:border-line max-sm:py-3 max-sm:not-last:border-b max-sm:*:border-0 max-sm:*:p-0"
              >
                <td className="font-medium wrap-anywhere max-sm:w-full">{email}</td>
                <td>
                  <span className={`tlm-badge ${look}`}>{text}</span>
                </td>
                <td>{message || '—'}</td>
              </tr>
            );
          })}
        </tbody>
      </table>
    </>
  );
}
