/*
 * Draws one event as a list item with its name, its description and a switch for each channel. If
 * projects override it, a notice tells how many, can unfold their names and offers a reset.
 * Everything shown comes from the props, and each click goes back through a callback, so the
 * parent decides what is saved, unfolded or reset.
 */
import { RotateCcw } from 'lucide-react';
import { useId } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { NotificationPreference } from '#core/lib/notifications.ts';
import type { NotificationChannels, NotificationOverride } from '#core/records/settings.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { CHANNELS } from './channels.ts';

interface NotificationPreferenceRowProps {
  readonly preference: NotificationPreference;
  readonly value: NotificationChannels;
  /**
   * Gets all channels, not just the changed one: flipping email in { push: true, email: false }
   * passes { push: true, email: true }.
   */
  readonly onChange: (value: NotificationChannels) => void;
  /** Of the projects that may decide otherwise. */
  readonly override: NotificationOverride | undefined;
  readonly isUnfolded: boolean;
  readonly onUnfold: () => void;
  readonly onReset: () => void;
}

/**
 * Shared by the two buttons of the notice. The larger padding for coarse pointers makes them
 * easier to hit by touch.
 */
const LINK = 'inline-flex items-center gap-1 py-1 font-medium hover:underline pointer-coarse:py-3';

/** One kind of event, and how the person is told of it. */
export function NotificationPreferenceRow(props: NotificationPreferenceRowProps) {
  const { preference, value, onChange, override, isUnfolded, onUnfold, onReset } = props;
  const { label, description, projectOverridable } = preference;
  // Ties the button to the list it unfolds; useId keeps it distinct from those of the other rows.
  const listId = useId();
  // A count of 0 hides the notice and the list, even if the event is still marked as unfolded.
  // Kept in a const, the check also narrows override for the markup below, which reads its count
  // and projects.
  const isOverridden = projectOverridable && override !== undefined && override.count > 0;
  // A negative tabIndex lets code focus the item but leaves it out of the tab order.
  return (
    <li tabIndex={-1} className="flex items-center border-t border-line py-2 focus:outline-none @xl:min-h-9.5 @xl:py-1">
      <div className="min-w-0 flex-1 pr-2 @xl:flex @xl:items-center">
        <h3 className="font-medium @xl:w-54 @xl:flex-none @xl:pr-5">{label}</h3>
        <div className="flex min-w-0 flex-wrap items-center gap-x-3 text-12 text-ink-3">
          {description}
          {isOverridden && (
            <span ref={passFocusOn} className="flex items-center gap-2.5">
              <button
                type="button"
                className={`${LINK} text-warning-ink`}
                aria-expanded={isUnfolded}
                aria-controls={listId}
                onClick={onUnfold}
              >
                Overridden on {counted(override.count, 'project')}
              </button>
              <HoverTooltip text="Reset all project overrides to use this global default">
                <button type="button" className={`${LINK} text-ink-2`} aria-label={`Reset ${label}`} onClick={onReset}>
                  <RotateCcw className="tlm-i tlm-i-12" />
                  Reset
                </button>
              </HoverTooltip>
            </span>
          )}
          {isOverridden && isUnfolded && (
            <ul id={listId} className="basis-full pb-1 wrap-anywhere text-ink-2">
              {override.projects.map(({ id, name }) => (
                <li key={id}>{name}</li>
              ))}
            </ul>
          )}
        </div>
      </div>
      {CHANNELS.map(({ channel, name, hint }) => (
        <HoverTooltip key={channel} text={hint} className="flex w-12 flex-none justify-center md:w-13">
          <ToggleSwitch
            isSmall
            isChecked={value[channel]}
            aria-label={`${label}: ${name}`}
            onToggle={() => onChange({ ...value, [channel]: !value[channel] })}
          />
        </HoverTooltip>
      ))}
    </li>
  );
}
