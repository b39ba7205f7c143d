const AROUND = 1;

/** The numbers that a pager offers, from 1: those at each end and around the present one. "gap" stands for left out ones. */
export function pagesShown(current: number, count: number, atEnds = 3): readonly (number | 'gap')[] {
  const isShown = (page: number) => page <= atEnds || page > count - atEnds || Math.abs(page - current) <= AROUND;
  return Array.from({ length: count }, (_, at) => at + 1).flatMap<number | 'gap'>((page) => {
    if (isShown(page)) return page;
    if (!isShown(page - 1)) return [];
    return isShown(page + 1) ? page : 'gap'; // one page alone takes no more room than its gap
  });
}
