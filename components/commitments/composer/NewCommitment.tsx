import { X } from 'lucide-react';
import { useLayoutEffect, useRef, useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import type { CommitmentComposerProps } from '../../tasks/frame/TaskCommitment.tsx';
import { CommitmentInput } from './CommitmentInput.tsx';

/** The composer beside what the commitment is about. It closes once the commitment is written. */
export default function NewCommitment({ place, about, placeholder, onClose }: CommitmentComposerProps) {
  const [preFill] = useState(about); // what changes while somebody writes is not added once more
  const section = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const element = section.current!;
    const opener = document.activeElement;
    return () => {
      if (opener instanceof HTMLElement && element.contains(document.activeElement)) takeFocus(opener);
    };
  }, []);
  return (
    <section ref={section} aria-label="New commitment">
      <div className="mb-1.5 flex items-center justify-between">
        <h3 className="text-12 font-medium text-ink-2">New commitment</h3>
        <IconButton Icon={X} label="Close" subject="New commitment" onClick={onClose} />
      </div>
      <CommitmentInput isFocused place={place} placeholder={placeholder} preFill={preFill} onCreated={onClose} />
    </section>
  );
}
