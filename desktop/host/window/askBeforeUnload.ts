import type { Platform, Window } from '../platform.ts';

const [STAY, LEAVE] = [0, 1];

/**
 * Asks before something typed is lost because the window closes or loads its page anew. A browser does so by itself;
 * here the window would stay without a word.
 */
export function askBeforeUnload({ dialog }: Platform, window: Window): void {
  window.webContents.on('will-prevent-unload', (event) => {
    const answer = dialog.showMessageBoxSync(window, {
      type: 'question',
      message: 'You have unsaved data.',
      detail: 'Your changes will be lost.',
      buttons: ['Keep editing', 'Discard changes'],
      defaultId: STAY,
      cancelId: STAY,
    });
    if (answer === LEAVE) event.preventDefault();
  });
}
