import type { ComponentProps } from 'react';
import { ContractList } from '#components/contracts/list/ContractList.tsx';

/** The contracts below the header. On narrow pages they share one line, which scrolls. */
const ONE_LINE =
  '@max-[767px]:-mx-3 @max-[767px]:*:flex @max-[767px]:*:overflow-x-auto @max-[767px]:*:px-3 @max-[767px]:*:[scrollbar-width:none] @max-[767px]:*:*:w-75 @max-[767px]:*:*:flex-none';

export const ProjectContracts = (props: Pick<ComponentProps<typeof ContractList>, 'contracts'>) => (
  <div className={ONE_LINE}>
    <ContractList {...props} />
  </div>
);
