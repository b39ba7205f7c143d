import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';

/** Whether the window is too small for a drawer beside the page; as in drawers.css. */
export function useCoversPage(): boolean {
  const isNarrow = useMediaQuery('(width <= 768px)');
  const isLow = useMediaQuery('(height < 480px)');
  return isNarrow || isLow;
}
