import { Eye, EyeOff } from 'lucide-react';
import { IconButton } from './IconButton.tsx';
import { inSentence } from './inSentence.ts';

interface RevealButtonProps {
  /** What is masked: "Password". */
  readonly label: string;
  /** Whose it is, where many rows have one. */
  readonly subject?: string;
  readonly isRevealed: boolean;
  readonly onToggle: () => void;
}

/** The eye that shows what is masked, and hides it again. */
export function RevealButton({ label, subject, isRevealed, onToggle }: RevealButtonProps) {
  return (
    <IconButton
      Icon={isRevealed ? EyeOff : Eye}
      label={`${isRevealed ? 'Hide' : 'Show'} ${inSentence(label)}`}
      subject={subject}
      onMouseDown={(event) => event.preventDefault()} // who types on keeps the field
      onClick={onToggle}
    />
  );
}
