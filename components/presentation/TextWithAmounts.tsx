import { Confidential } from './Confidential.tsx';
import { splitAmounts } from './splitAmounts.ts';
import { usePresentationMode } from './usePresentationMode.ts';

interface TextWithAmountsProps {
  readonly text: string;
}

/** What the server wrote. Whose amounts it names is not known, so either presentation mode hides them all. */
export function TextWithAmounts({ text }: TextWithAmountsProps) {
  const { isOn } = usePresentationMode();
  if (!isOn) return text;
  return splitAmounts(text).map((piece, at) =>
    at % 2 ? (
      <Confidential key={at} isHidden>
        {piece}
      </Confidential>
    ) : (
      piece
    ),
  );
}
