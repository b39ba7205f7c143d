import type { ResourceCarouselProps } from './ResourceCarousel.tsx';

type Steps = Pick<ResourceCarouselProps<never>, 'openIndex' | 'onClose' | 'handlePrev' | 'handleNext'>;

/** For the viewer of so many files, whose caller keeps which one is open: steps round through them. */
export const viewerSteps = (openIndex: number, open: (index: number) => void, count: number): Steps => ({
  openIndex,
  onClose: () => open(-1),
  handlePrev: () => open((openIndex - 1 + count) % count),
  handleNext: () => open((openIndex + 1) % count),
});
