import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';

/** Gives the colour of a result and of its name. It goes where the figure is hidden: it would tell profit from loss. */
export function useResultTone(): (isGood: boolean) => string {
  const { hideProfit } = usePresentationMode();
  return (isGood) => (hideProfit ? '' : isGood ? 'text-success-ink' : 'text-danger-ink');
}
