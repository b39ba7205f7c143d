import { Sprout } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import type { TaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import type { StuckHelper } from './StuckHelper.tsx';

type HelperProps = Omit<ComponentProps<typeof StuckHelper>, 'open'> & { readonly isOpen: boolean };

const load = () =>
  loadOnDemand(() => import('./StuckHelper.tsx')).then(({ StuckHelper: Helper }) => ({
    default: ({ isOpen, ...props }: HelperProps) => <Helper open={isOpen} {...props} />,
  }));

/** Helps who doesn't know where to begin. */
export function StuckButton({ pages }: { readonly pages: TaskPages }) {
  const [isOpen, setIsOpen] = useState(false);
  const slipCounts = useSelect('slipCounts', (counts) => counts);
  return (
    <>
      <button
        type="button"
        className="tlm-btn btn-ghost -mr-3 flex-none"
        disabled={!pages.data}
        onClick={() => setIsOpen(true)}
      >
        <Sprout className="tlm-i" />
        <span className="max-md:sr-only @max-[640px]:sr-only">Stuck? Let's move one thing</span>
      </button>
      <DialogOnDemand
        load={load}
        props={{
          isOpen,
          onClose: () => setIsOpen(false),
          tasks: pages.tasks,
          slipCounts,
          onScheduled: () => void pages.reload(),
        }}
      />
    </>
  );
}
