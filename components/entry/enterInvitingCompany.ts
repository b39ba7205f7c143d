import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import type { UserData } from '#core/records/person.ts';
import { getMyCompanies, setCurrentCompany } from '#core/services/companies.ts';
import { startSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';
import { toastError, toastNotification } from '#ui/toasts/toasts.ts';

/**
 * Whoever joins with an account that they have is signed in to their former company. This signs them in and moves them to
 * the one that invited them, known by its name; where two others have that name, they stay, and are told. Says whether they
 * were moved. `onListed` gets all their companies: whoever stays chooses the new one in the account menu.
 */
export async function enterInvitingCompany(
  session: UserData,
  name: string,
  onListed: (companies: readonly Company[]) => void,
): Promise<boolean> {
  startSession(session); // its token signs the requests
  const answer = await getMyCompanies();
  if (answer.success) {
    onListed(answer.companies);
    const others = answer.companies.filter(({ id }) => !sameId(id, session.companyUser.company_id));
    const [company, another] = others.filter((one) => one.name === name);
    if (another) {
      toastNotification(`You have joined ${name}.`, 'Two have that name: choose in your account menu.');
      return false;
    }
    if (!company) return false;
    if ((await setCurrentCompany(company.id)).success) {
      await takeOverMembership(); // when that fails, the header of the next page does it
      return true;
    }
  }
  toastError(`You have joined ${name}, but couldn't be moved there. Choose it in your account menu.`);
  return false;
}
