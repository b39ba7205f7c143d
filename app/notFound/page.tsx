/*
 * Shows a fixed card for an address that leads to no page, with a link back to the start at `/`.
 */
import { Link } from 'react-router';
import { PageCard } from '#ui/PageCard.tsx';

export default function NotFoundPage() {
  return (
    <PageCard>
      <h1 className="text-16 font-semibold">There is no page at this address</h1>
      <p className="text-ink-2">It may have moved, or the link was cut short.</p>
      <Link className="tlm-btn btn-primary mt-4" to="/">
        Go Home
      </Link>
    </PageCard>
  );
}
