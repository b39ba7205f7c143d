import { Upload } from 'lucide-react';

interface DropHintProps {
  /** Its place in the positioned element around it. */
  readonly className: string;
  readonly text?: string;
}

/** Lies over an element that takes files. It hears nothing, or a drag over it would count as one that leaves the element. */
export function DropHint({ className, text = 'Drop files here' }: DropHintProps) {
  return (
    <div
      role="status"
      className={`pointer-events-none absolute grid place-content-center justify-items-center gap-1 rounded-[10px] border-2 border-dashed border-primary-ink bg-primary-tint font-medium text-primary-ink ${className}`}
    >
      <Upload className="tlm-i tlm-i-20" />
      {text}
    </div>
  );
}
