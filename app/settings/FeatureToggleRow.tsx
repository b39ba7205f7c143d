/*
 * Lays out one switch with its label and a help icon for the description. The row keeps no state:
 * a click only calls onClick, and the switch gets its position from isOn, which the parent has to
 * change.
 */
import { HelpIcon } from '#ui/forms/HelpIcon.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';

interface FeatureToggleRowProps {
  /**
   * The label is used twice, as the visible text and as the accessible name of the switch, since
   * the two elements are not tied together.
   */
  readonly feature: { readonly label: string; readonly description: string };
  readonly isOn: boolean;
  readonly onClick: () => void;
}

/** Something that a company switches on or off for everybody. */
export function FeatureToggleRow({ feature: { label, description }, isOn, onClick }: FeatureToggleRowProps) {
  return (
    <div className="flex min-h-12 items-center gap-3 border-b border-line py-2 last:border-0">
      <span className="min-w-0 flex-1 font-medium">
        {label}
        <span className="ml-1.5 inline-flex align-middle">
          <HelpIcon text={description} />
        </span>
      </span>
      <ToggleSwitch className="flex-none" isChecked={isOn} aria-label={label} onToggle={onClick} />
    </div>
  );
}
