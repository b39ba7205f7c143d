import { useId } from 'react';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';

interface PasteFieldProps {
  readonly onPaste: (text: string) => void;
}

/** Takes a whole notification, and stays empty. */
export function PasteField({ onPaste }: PasteFieldProps) {
  const id = useId();
  return (
    <div>
      <InputLabel htmlFor={id} value="Paste a lead" />
      <TextArea
        id={id}
        rows={2}
        value=""
        placeholder="Paste the whole notification — name, email, phone, website, campaign, ad set, creative"
        className="bg-primary-tint outline-dashed"
        onPaste={(event) => {
          event.preventDefault();
          onPaste(event.clipboardData.getData('text/plain'));
        }}
        onChange={({ target, nativeEvent }) => {
          // Text that is dropped, or that a phone's keyboard puts in from its clipboard, comes in one piece.
          if (target.value.length > 1 && !(nativeEvent as InputEvent).isComposing) onPaste(target.value);
        }}
      />
    </div>
  );
}
