import { Lock } from 'lucide-react';
import { PageCard } from '#ui/PageCard.tsx';

/** Where people are led who ask for a page that their role does not include. */
export default function ForbiddenPage() {
  return (
    <PageCard>
      <p className="mb-2 flex items-center gap-3 text-28 font-semibold text-danger-ink">
        <span className="grid size-11 place-items-center rounded-full bg-danger text-white">
          <Lock className="tlm-i size-5" />
        </span>
        403
      </p>
      <h1 className="text-16 font-semibold">Forbidden</h1>
      <p className="text-ink-2">You don't have permission to access this page</p>
    </PageCard>
  );
}
