import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import { registerPersonalState } from '#core/session/personalState.ts';

/**
 * Shows a dialog from a plain function, outside the page's component tree; `draw` gets the function that closes it.
 * Resolves when it is closed, which a sign-out does, too.
 */
export function openDialog(draw: (close: () => void) => ReactNode): Promise<void> {
  return new Promise((resolve) => {
    const host = document.createElement('div');
    document.body.append(host);
    const root = createRoot(host);
    const close = () => {
      forget();
      root.unmount();
      host.remove();
      resolve();
    };
    const forget = registerPersonalState(close);
    root.render(draw(close));
    callToQuestion();
  });
}
