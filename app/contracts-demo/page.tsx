/*
 * Lays out a grid of cards, one for each design, and lists the same samples in each card. The page
 * looks up the style of a sample's tone and passes it to `draw` with the sample, so the designs
 * need neither hooks nor context from here. The only state is whether the metric is shown.
 */
import { useState } from 'react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { TONE_STYLES } from './palette.ts';
import { MOCK_CONTRACT_ROWS } from './samples.ts';
import { PROGRESS_VARIANTS } from './variants.ts';

/** Candidates for a contract's progress side by side, each with the same samples. */
export default function ContractProgressGallery() {
  // One switch serves all cards, so that they stay comparable; the tooltip carries the metric even
  // when this is off.
  const [hasMetric, setHasMetric] = useState(true);
  // The indicator sits in a column of fixed width, which keeps the labels aligned whatever a
  // design draws. The tooltip drops a missing `remaining` before joining, so no stray separator is
  // left. Keys of designs and ids of samples serve as React keys and have to be unique.
  return (
    <main className="tlm-main @container flex flex-col gap-4">
      <header>
        <h1 className="text-20 font-semibold">Contract Progress — Visual Variants</h1>
        <p className="text-ink-3">
          Static mock data. Hover any sample label to see the tooltip that would appear. Pick one (or a combination) and
          I'll wire it into the real pages.
        </p>
      </header>
      <label className="flex items-center gap-2 self-start">
        <Checkbox checked={hasMetric} onChange={({ target }) => setHasMetric(target.checked)} />
        Show the full metric next to each indicator
      </label>
      <div className="grid items-start gap-3 @min-[660px]:grid-cols-2 @min-[1100px]:grid-cols-3">
        {PROGRESS_VARIANTS.map(({ key, name, draw }) => (
          <section key={key} aria-label={name} className="tlm-card min-w-0 p-4">
            <h2 className="mb-2 text-14 font-semibold">{name}</h2>
            <ul className="divide-y divide-line text-12">
              {MOCK_CONTRACT_ROWS.map((sample) => (
                <li
                  key={sample.id}
                  title={[sample.metric, sample.remaining].filter(Boolean).join(' • ')}
                  className="flex min-h-10 items-center gap-3 py-1"
                >
                  <span className="w-41 flex-none">{draw(sample, TONE_STYLES[sample.state])}</span>
                  <span className="grid min-w-0 flex-1">
                    <span className="truncate">{sample.label}</span>
                    {hasMetric && <small className="text-11 text-ink-3">{sample.metric}</small>}
                  </span>
                </li>
              ))}
            </ul>
          </section>
        ))}
      </div>
    </main>
  );
}
