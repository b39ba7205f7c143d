import type { MoneyKind } from '#core/records/amount.ts';
import { isOwner } from '#core/session/role.ts';
import type { AppState } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { hidesMoney } from './hidesMoney.ts';

type PresentationMode = AppState['presentationMode'];

const MODES: readonly PresentationMode[] = ['off', 'client', 'worker'];

export const PRESENTATION_MODE_LABELS: Readonly<Record<PresentationMode, string>> = {
  off: 'Off',
  client: 'Client-safe',
  worker: 'Worker-safe',
};

/** Stands in the place of a hidden figure. */
export const PRESENTATION_MASK = '•••';

/** Which figures an owner hides while others, clients or workers, look at the screen. */
export function usePresentationMode() {
  const { state, setItem } = useAppContext();
  const isAdmin = isOwner(state.userData);
  const mode = isAdmin ? state.presentationMode : 'off';

  const hides = (kind: MoneyKind) => hidesMoney(kind, state);

  function setMode(next: string | undefined): void {
    if (isAdmin) setItem('presentationMode', MODES.find((known) => known === next) ?? 'off');
  }

  return {
    isAdmin,
    mode,
    label: PRESENTATION_MODE_LABELS[mode],
    isOn: mode !== 'off',
    isClientSafe: mode === 'client',
    isWorkerSafe: mode === 'worker',
    hides,
    hideProfit: hides('profit'),
    hideWorkerRates: hides('workerRate'),
    hideClientRates: hides('clientRate'),
    setMode,
    cycle: () => setMode(MODES[MODES.indexOf(mode) + 1]),
    exit: () => setItem('presentationMode', 'off'),
  };
}
