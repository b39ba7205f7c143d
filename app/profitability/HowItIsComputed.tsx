/*
 * Draws a fixed note, an icon beside two paragraphs, that explains the figures of the
 * profitability page. It takes no props and computes nothing, so its wording has to be changed by
 * hand whenever the way of counting changes. Names of fields and formulas in the text are set
 * apart by `Code`.
 */
import { Info } from 'lucide-react';

/** Says below the figures of projects what they count, and what they leave out. */
export function HowItIsComputed() {
  return (
    <div className="flex max-w-[1080px] gap-2.5 text-12 text-ink-2">
      <Info className="tlm-i mt-px text-ink-3" />
      <div className="flex min-w-0 flex-col gap-2">
        <p>
          <strong className="font-semibold text-ink">How this is computed:</strong> Revenue is what's been INVOICED in
          the period (not invoiceable). Labor cost is timer duration × the timer's user_rate (interns/owners with rate=0
          don't contribute cost). Expense cost is the <Code>expense</Code> field of every expense of a project, or of a
          client without one — whether or not it was rebilled to the client. Uninvoiced billable work isn't counted as
          revenue yet (separate concept: potential profit).
        </p>
        <p>
          <strong className="font-semibold text-ink">Owner hours + $/owner hr:</strong> hours the company owner
          personally logged on each project (identified via <Code>companies.owner_id</Code>), and{' '}
          <Code>profit ÷ owner_hours</Code> as the leverage of your personal time. High-leverage projects (e.g. $500
          profit on 1 owner hour) sit at the top when you switch the sort. Projects where the owner didn't log time show
          '—' for both columns (avoids dividing by zero).
        </p>
      </div>
    </div>
  );
}

/**
 * Takes plain text alone, so a formula such as `profit ÷ owner_hours` is passed as one string,
 * without markup inside.
 */
function Code({ children }: { readonly children: string }) {
  return <code className="rounded-[4px] bg-fill px-1 py-px text-11">{children}</code>;
}
