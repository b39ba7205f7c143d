import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { ToolRow } from '../ToolRow.tsx';

interface SummaryEmailRowProps {
  readonly label: string;
  readonly description: string;
  /** None until it is known. */
  readonly isOn: boolean | undefined;
  readonly onChange: (isOn: boolean) => void;
}

/** A mail that comes again and again, unless it is switched off. */
export function SummaryEmailRow({ label, description, isOn, onChange }: SummaryEmailRowProps) {
  return (
    <ToolRow title={label} text={description}>
      {isOn === undefined ? (
        <span className="tlm-skeleton h-5 w-8.5 flex-none" />
      ) : (
        <ToggleSwitch
          isSmall
          className="flex-none"
          isChecked={isOn}
          aria-label={label}
          onToggle={() => onChange(!isOn)}
        />
      )}
    </ToolRow>
  );
}
