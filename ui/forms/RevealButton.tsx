import { Eye, EyeOff } from 'lucide-react';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';
import { inSentence } from './inSentence.ts';

interface RevealButtonProps {
  /** What is masked: "Password". */
  readonly label: string;
  readonly isRevealed: boolean;
  readonly onToggle: () => void;
}

/** The eye that shows what is masked, and hides it again. */
export function RevealButton({ label, isRevealed, onToggle }: RevealButtonProps) {
  const Icon = isRevealed ? EyeOff : Eye;
  const name = `${isRevealed ? 'Hide' : 'Show'} ${inSentence(label)}`;
  return (
    <HoverTooltip text={name} className="inline-flex">
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon btn-sm text-ink-3"
        aria-label={name}
        onMouseDown={(event) => event.preventDefault()} // who types on keeps the field
        onClick={onToggle}
      >
        <Icon className="tlm-i tlm-i-14" />
      </button>
    </HoverTooltip>
  );
}
