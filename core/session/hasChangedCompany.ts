import type { UserData } from '../records/person.ts';
import { readSession } from './session.ts';

type Company = NonNullable<UserData['companyUser']>['company_id'];

/** Whether the person has gone to another company in another tab, while this page still shows `shown`. */
export function hasChangedCompany(userId: UserData['user_id'] | undefined, shown: Company | undefined): boolean {
  const session = readSession();
  return session !== undefined && session.user_id === userId && session.companyUser?.company_id !== shown;
}
