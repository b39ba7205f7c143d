interface DescriptionFieldProps {
  readonly text: string;
  readonly onText: (text: string) => void;
}

/** Where the words of a line are written. It grows with them. */
export function DescriptionField({ text, onText }: DescriptionFieldProps) {
  return (
    <textarea
      className="tlm-quiet-input field-sizing-content min-h-10"
      aria-label="Description"
      value={text}
      onChange={({ target }) => onText(target.value)}
    />
  );
}
