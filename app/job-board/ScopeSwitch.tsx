/*
 * Draws the two buttons that choose whose projects the job board lists, each with a tooltip that
 * explains it. The chosen scope comes from the parent, and a click only reports the new one.
 */
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { Scope } from './useScope.ts';

/**
 * `as const` keeps the scopes as literal types, so that they fit `Scope` when handed to
 * `onChange`.
 */
const SCOPES = [
  { scope: 'mine', label: 'Mine', hint: "Listings on projects you're a member of" },
  { scope: 'all', label: 'All projects', hint: 'Every active listing in the company' },
] as const;

interface ScopeSwitchProps {
  readonly scope: Scope;
  readonly onChange: (scope: Scope) => void;
}

export function ScopeSwitch({ scope, onChange }: ScopeSwitchProps) {
  // `aria-pressed` tells screen readers which button is chosen. A click on that one calls
  // `onChange` as well, with the same scope.
  return (
    <div role="group" aria-label="Whose projects" className="tlm-segments">
      {SCOPES.map((choice) => (
        <HoverTooltip key={choice.scope} text={choice.hint} className="inline-flex">
          <button
            type="button"
            className="tlm-segment"
            aria-pressed={choice.scope === scope}
            onClick={() => onChange(choice.scope)}
          >
            {choice.label}
          </button>
        </HoverTooltip>
      ))}
    </div>
  );
}
