/*
 * Shows a code sample with an optional copy button that appears on hover or focus, and stays
 * visible on touch devices.
 */
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';

interface CopyableCodeBlockProps {
  readonly text: string;
  readonly copyable?: boolean;
}

/** A sample of code, without the blank lines around it. */
export function CopyableCodeBlock({ text, copyable = true }: CopyableCodeBlockProps) {
  // Drawn and copied alike, so both match. Trimming also takes the indent of the first line, so a
  // sample should start with an unindented one.
  const code = text.trim();
  return (
    <div className="group relative">
      <pre className="tlm-scrollbar overflow-x-auto rounded-control bg-[#12131a] p-3 font-mono text-12 text-[#e3e4ec]">
        {code}
      </pre>
      {copyable && (
        <span className="absolute top-2 right-2 opacity-0 group-hover:opacity-100 focus-within:opacity-100 pointer-coarse:opacity-100">
          <CopyButton
            label="Code"
            value={code}
            className="btn-secondary"
            copy={(value) => copyWithToast(value, 'Copied')}
          >
            Copy
          </CopyButton>
        </span>
      )}
    </div>
  );
}
