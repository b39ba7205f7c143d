/*
 * Fetches the contracts of the chosen projects side by side and shows one list for each project
 * that has some. A project whose request fails is left out without a message, and the others are
 * still shown.
 */
import { ContractList } from '#components/contracts/list/ContractList.tsx';
import { ALL } from '#components/reports/filters/choices.ts';
import type { Project } from '#core/records/project.ts';
import { getProjectContracts } from '#core/services/projectContracts.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

interface ProjectContractsProps {
  readonly projects: readonly Project['id'][];
}

/** The contracts that hold for the chosen projects; nothing while there are none. */
export function ProjectContracts({ projects }: ProjectContractsProps) {
  const chosen = projects.filter((id) => id !== ALL);
  // The joined ids identify the request: projects 4 and 9 give “4,9”, so another choice asks anew.
  const { data, previous } = useRequest(chosen.join(), async (signal) => {
    const answers = await Promise.all(chosen.map((id) => getProjectContracts(id, signal)));
    const lists = answers.map((answer) =>
      answer.success ? [...answer.contracts, ...answer.client_contracts.filter(({ excluded }) => !excluded)] : [],
    );
    return { success: true, lists: lists.filter((list) => list.length > 0) };
  });
  // The previous lists stay while another choice is loading. The next line checks chosen too, or
  // they would outlast a choice that has been emptied.
  const lists = (data ?? previous)?.lists;
  if (chosen.length === 0 || !lists?.length) return null;
  return (
    <section aria-labelledby="project_contracts" className="tlm-card flex flex-col gap-2 p-4">
      <h2 id="project_contracts" className="text-14 font-semibold">
        Contracts
      </h2>
      {lists.map((contracts, at) => (
        // A client's contract stands in the list of each of its projects.
        <ContractList key={at} contracts={contracts} />
      ))}
    </section>
  );
}
