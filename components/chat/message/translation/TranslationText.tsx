import { isFormatted } from '#core/lib/isFormatted.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { ShownMessage } from '../../chatRoom.ts';
import { MessageText } from '../../text/MessageText.tsx';
import { useTranslation } from './useTranslation.ts';

/** Below a message: its translation once somebody has asked for one. */
export function TranslationText({ message }: { readonly message: ShownMessage }) {
  const { translation, toggle } = useTranslation(message);
  if (!translation) return null;
  const { text, from, error, isShown } = translation;
  if (error !== undefined) {
    return (
      <p role="status" className="my-1 text-12 text-danger-ink">
        {error}
      </p>
    );
  }
  if (text === undefined) {
    return (
      <p role="status" className="my-1 flex items-center gap-2 text-12 text-ink-3">
        <Spinner size="sm" />
        Translating…
      </p>
    );
  }
  const button = (
    <button
      type="button"
      className="tlm-target font-medium text-primary-ink hover:underline"
      aria-expanded={isShown}
      onClick={toggle}
    >
      {isShown ? 'Hide translation' : 'Show translation'}
    </button>
  );
  if (!isShown) return <small className="text-11">{button}</small>;
  return (
    <div className="my-1 border-l-2 border-fill-strong pl-2">
      <MessageText text={text} isFormatted={isFormatted(message) && isFormatted({ ...message, message: text })} />
      <small className="text-11 text-ink-3">
        {button}
        {from && ` · translated from ${from}`}
      </small>
    </div>
  );
}
