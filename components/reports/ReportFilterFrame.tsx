import type { ReactNode } from 'react';
import { CopyLinkButton } from './CopyLinkButton.tsx';

interface ReportFilterFrameProps {
  readonly title: string;
  /** Columns to choose from. */
  readonly lists: ReactNode;
  /** What is chosen in them. */
  readonly chips: ReactNode;
  /** The period, and what else limits the report. */
  readonly children: ReactNode;
}

/** A report's title and filters: the lists with the period beside them, or below them where there is no room. */
export function ReportFilterFrame({ title, lists, chips, children }: ReportFilterFrameProps) {
  return (
    <section aria-labelledby="report_title" className="@container flex flex-col gap-4">
      <header className="flex items-center justify-between gap-3">
        <h1 id="report_title" className="text-20 font-semibold">
          {title}
        </h1>
        <CopyLinkButton />
      </header>
      <div className="tlm-card flex flex-col @min-[1080px]:flex-row">
        <div className="tlm-scrollbar flex flex-1 snap-x divide-x divide-line overflow-x-auto">{lists}</div>
        <div className="flex flex-wrap content-start items-end gap-x-4 gap-y-3 border-t border-line p-3 @min-[1080px]:w-95 @min-[1080px]:border-t-0 @min-[1080px]:border-l">
          {children}
        </div>
      </div>
      {chips}
    </section>
  );
}
