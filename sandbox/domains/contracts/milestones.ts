/*
 * Turns one request into a contract for each milestone sent, owned by a project or a client. Both
 * routes differ only in the owner that they hand to addMilestones, which first reads and checks
 * the rows and only then adds them.
 */
import type { MilestonesForm } from '#core/records/contractForm.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { line } from '../../sentFields.ts';
import { readContractFields } from './contractFields.ts';
import { addContract, type ContractOwner, ofClient, ofProject } from './contractRoutes.ts';
import { companyToday, contractReader } from './contracts.ts';

/** Several contracts made at once: all of them or none. */
export const milestones: Routes = {
  'POST projects/<projectId>/contracts/multi-milestone': {
    for: 'owners',
    needs: ['name', 'milestones'],
    answer: (call) => addMilestones(ofProject(call), call),
  },
  'POST clients/<clientId>/contracts/multi-milestone': {
    for: 'owners',
    needs: ['name', 'milestones'],
    answer: (call) => addMilestones(ofClient(call), call),
  },
};

function addMilestones(owner: ContractOwner, call: Call) {
  const umbrella = line(call.sent.name)!;
  // A single milestone sent without a list becomes a list of one.
  const sent = [call.sent.milestones].flat() as Partial<MilestonesForm['milestones'][number]>[];
  if (sent.length === 0) throw invalid({ milestones: ['There are no milestones.'] });
  const today = companyToday(call);
  // This pass finishes before anything is added, so a third row without a type is refused while
  // the first two are not yet contracts.
  const terms = sent.map((row) => {
    const { name, type, amount, rate, end_date, notes } = readContractFields({ sent: { ...row } });
    if (!name) throw invalid({ name: ['Each milestone needs a name.'] });
    if (!type) throw invalid({ type: ['Each milestone needs a type.'] });
    // One that was due before today had begun by then.
    const start_date = end_date && end_date < today ? end_date : today;
    return { name: `${umbrella}: ${name}`, type, amount, rate, start_date, end_date, notes };
  });
  // The reader is made after the last contract was added, so each is read with its siblings in
  // place.
  return { contracts: terms.map((fields) => addContract(owner, fields, call)).map(contractReader(call)) };
}
