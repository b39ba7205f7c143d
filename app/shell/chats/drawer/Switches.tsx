/*
 * Draws the quick toggles above the lists. The unread and bot toggles report changed filter fields
 * to the parent, while the last one switches the visibility mode through `visibility`. The bot
 * toggle appears only with unread on, and the button that clears bot messages only with both on.
 */
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { ChatFilters, ChatLists } from '../lists/chatLists.ts';

interface SwitchesProps {
  readonly filters: ChatFilters;
  readonly onChange: (filters: Partial<ChatFilters>) => void;
  readonly visibility: ChatLists['visibility'];
  /**
   * Called without a question first, straight from the "Clear bots" button.
   */
  readonly onReadBots: () => void;
}

/** Which chats count: the unread ones, those where only a bot wrote, and one's own. */
export function Switches({ filters: { unreadOnly, bots }, onChange, visibility, onReadBots }: SwitchesProps) {
  // The last switch shows the current mode as its label, "Mine" or "All", and counts as pressed
  // for "Mine".
  const isMine = visibility.mode === 'participating';
  // Turning unread off also turns `bots` off. Otherwise `bots` would stay set while its switch is
  // hidden, and would be on again unasked the next time unread is chosen.
  return (
    <div className="mx-4 mt-2 mb-1 flex flex-none items-center gap-1">
      <Switch
        label="Unread"
        isOn={unreadOnly}
        tooltip={unreadOnly ? 'Showing unread only' : 'Show unread only'}
        onClick={() => onChange(unreadOnly ? { unreadOnly: false, bots: false } : { unreadOnly: true })}
      />
      {unreadOnly && (
        <Switch
          label="Bots"
          isOn={bots}
          tooltip={bots ? 'Showing bot messages too' : 'Also show chats where only a bot wrote'}
          onClick={() => onChange({ bots: !bots })}
        />
      )}
      {unreadOnly && bots && (
        <HoverTooltip text="Clear every bot message, leaving human ones alone">
          <button
            type="button"
            className="tlm-target px-1.5 text-12 font-medium text-primary-ink hover:underline"
            onClick={onReadBots}
          >
            Clear bots
          </button>
        </HoverTooltip>
      )}
      <span className="flex-1" />
      <Switch
        label={isMine ? 'Mine' : 'All'}
        isOn={isMine}
        isBusy={visibility.isSaving}
        tooltip={
          isMine ? "Showing only chats you've engaged with" : 'Showing every accessible chat — click to narrow to yours'
        }
        onClick={visibility.toggle}
      />
    </div>
  );
}

interface SwitchProps {
  readonly label: string;
  /**
   * Given to `aria-pressed`, which both announces the state and colours the label through the
   * `aria-pressed:` class.
   */
  readonly isOn: boolean;
  /**
   * Dims the button and announces it as unavailable. Unlike `disabled`, `aria-disabled` keeps the
   * button focusable and still lets clicks through, so what a click does meanwhile is decided by
   * `onClick`.
   */
  readonly isBusy?: boolean;
  readonly tooltip: string;
  readonly onClick: () => void;
}

/**
 * Holds no state: what it shows changes only when the parent passes new props.
 */
function Switch({ label, isOn, isBusy = false, tooltip, onClick }: SwitchProps) {
  return (
    <HoverTooltip text={tooltip}>
      <button
        type="button"
        className="tlm-btn btn-secondary btn-sm text-ink-2 aria-disabled:opacity-50 aria-pressed:text-primary-ink"
        aria-pressed={isOn}
        aria-disabled={isBusy}
        onClick={onClick}
      >
        {label}
      </button>
    </HoverTooltip>
  );
}
