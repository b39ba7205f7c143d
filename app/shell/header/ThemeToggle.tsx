import { Moon, Sun } from 'lucide-react';
import { useAppContext } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

export function ThemeToggle() {
  const { state, setItem } = useAppContext();
  const text = state.dark ? 'Switch to light mode' : 'Switch to dark mode';
  const Icon = state.dark ? Sun : Moon;
  return (
    <HoverTooltip text={text}>
      <button
        id="header-theme-toggle"
        type="button"
        className="tlm-btn btn-ghost btn-icon"
        aria-label={text}
        onClick={() => setItem('dark', !state.dark)}
      >
        <Icon className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
