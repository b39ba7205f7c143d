/*
 * Shows the button that asks for a standup, the choice of its audience, and the error of the last
 * attempt. Only the chosen audience is kept here; the request and its outcome belong to the
 * `standup` passed in, which `StandupText` shows as well. A finished draft therefore appears
 * there, not in this row.
 */
import { useState } from 'react';
import type { StandupAudience } from '#core/records/weekReview.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import type { Standup } from './useStandupDraft.ts';

/**
 * Each pair holds the value sent with the request and the label shown for it. The change handler
 * casts the select's value to `StandupAudience`, which holds because the options come from these
 * pairs alone.
 */
const AUDIENCES: readonly (readonly [StandupAudience, string])[] = [
  ['team', 'My team'],
  ['client', 'A client'],
  ['investors', 'Investors'],
];

/** Has a standup written for somebody. */
export function DraftRow({ standup: { isDrafting, draft, error } }: { readonly standup: Standup }) {
  const [audience, setAudience] = useState<StandupAudience>('team');
  // Both controls are disabled while a draft is under way. `draft` puts a new abort controller in
  // place of the former one without aborting it, so it counts on one request at a time.
  return (
    <div className="self-center @max-[1000px]:col-span-full @max-[1000px]:border-0! @max-[1000px]:pl-0!">
      <div className="flex items-center gap-2 text-12 text-ink-3">
        <button
          type="button"
          className="tlm-btn btn-secondary min-w-[152px]"
          disabled={isDrafting}
          onClick={() => void draft(audience)}
        >
          {isDrafting ? 'Drafting…' : 'Draft me a standup'}
        </button>
        for
        <SelectInput
          size="sm"
          className="w-29"
          aria-label="Audience"
          disabled={isDrafting}
          value={audience}
          onChange={({ target }) => setAudience(target.value as StandupAudience)}
        >
          {AUDIENCES.map(([key, label]) => (
            <option key={key} value={key}>
              {label}
            </option>
          ))}
        </SelectInput>
      </div>
      {error && (
        <p role="alert" className="mt-1.5 max-w-[300px] text-12 text-danger-ink">
          {error}
        </p>
      )}
    </div>
  );
}
