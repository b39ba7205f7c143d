import { ChevronDown } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { CopyLinkButton } from './CopyLinkButton.tsx';

interface ReportFilterFrameProps {
  readonly title: string;
  /** Columns to choose from. */
  readonly lists: ReactNode;
  /** What they list: "Clients, projects". */
  readonly listed: string;
  /** What is chosen in them. */
  readonly chips: ReactNode;
  /** The period, and what else limits the report. */
  readonly children: ReactNode;
}

/** Id of the button that opens the lists on phones. */
export const LISTS_BUTTON = 'report_lists_button';

/**
 * A report's title and filters: the lists with the period beside them, or below them where there is no room. On phones
 * the lists open on request, so that the report itself is in view.
 */
export function ReportFilterFrame({ title, lists, listed, chips, children }: ReportFilterFrameProps) {
  const listsId = useId();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <section aria-labelledby="report_title" className="@container flex flex-col gap-4">
      <header className="flex items-center justify-between gap-3">
        <h1 id="report_title" className="text-20 font-semibold">
          {title}
        </h1>
        <CopyLinkButton />
      </header>
      <div className="tlm-card flex flex-col @min-[1080px]:flex-row">
        <button
          id={LISTS_BUTTON}
          type="button"
          className="flex h-11 items-center justify-between px-3 @min-[640px]:hidden"
          aria-expanded={isOpen}
          aria-controls={listsId}
          onClick={() => setIsOpen(!isOpen)}
        >
          {listed}
          <ChevronDown className={`tlm-i text-ink-3 ${isOpen ? 'rotate-180' : ''}`} />
        </button>
        <div
          id={listsId}
          className={`tlm-scrollbar flex flex-1 snap-x divide-x divide-line overflow-x-auto @max-[640px]:border-t @max-[640px]:border-line ${isOpen ? '' : '@max-[640px]:hidden'}`}
        >
          {lists}
        </div>
        <div className="flex flex-wrap content-start items-end gap-x-4 gap-y-3 border-t border-line p-3 @min-[1080px]:w-95 @min-[1080px]:border-t-0 @min-[1080px]:border-l">
          {children}
        </div>
      </div>
      {chips}
    </section>
  );
}
