/*
 * Shows two ways to switch views: tabs, one with a count, and a segmented control. Each group
 * keeps the chosen name in its own state, so they don't affect each other. The choice is marked by
 * aria-pressed on the buttons, with no further class.
 */
import { useState } from 'react';
import { Specimen } from './Specimen.tsx';

const VIEWS = ['Planner', 'All Tasks', 'Recurring'];
const PERIODS = ['Today', 'Week', 'Month'];

export default function Tabs() {
  // Holds the name itself, which has to match an entry of the list exactly, or no button appears
  // pressed.
  const [view, setView] = useState('All Tasks');
  const [period, setPeriod] = useState('Week');
  return (
    <>
      <Specimen label="Views" className="tlm-tabs">
        {VIEWS.map((name) => (
          <button
            key={name}
            type="button"
            className="tlm-tab"
            aria-pressed={name === view}
            onClick={() => setView(name)}
          >
            {name}
            {name === 'All Tasks' && <span className="tlm-count is-neutral">41</span>}
          </button>
        ))}
      </Specimen>
      <Specimen label="Two to four settings of one view">
        <fieldset className="tlm-segments" aria-label="Period">
          {PERIODS.map((name) => (
            <button
              key={name}
              type="button"
              className="tlm-segment"
              aria-pressed={name === period}
              onClick={() => setPeriod(name)}
            >
              {name}
            </button>
          ))}
        </fieldset>
      </Specimen>
    </>
  );
}
