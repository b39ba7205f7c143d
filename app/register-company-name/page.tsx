/*
 * Asks for the one thing that a begun registration still needs, sends it with the account's token
 * and then signs the person in. The token decides what is drawn: null leads to links for starting
 * afresh, anything else to the form. On submitting, `nameCompany` hands the form either errors by
 * field or 'done'.
 */
import { Link, useSearchParams } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { errorsOf } from '#components/entry/errorsOf.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { registerCompanyName } from '#core/services/signIn.ts';
import { BRIEFLY, toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { useAccountToken } from './useAccountToken.ts';

const TITLE = 'Complete Registration';
const NO_COMPANY = 'Please, enter company name';

/** Ends a registration that began elsewhere and lacks the company. */
export default function RegisterCompanyNamePage() {
  const enter = useEnter();
  const token = useAccountToken();
  const [query] = useSearchParams();
  // 'Ada Lovelace' gives 'Ada'. Without a name in the address this is empty, and the intro offers
  // signing in instead of a greeting.
  const [firstName] = (query.get('name') ?? '').split(' ');

  async function nameCompany(typed: (field: string) => string) {
    const company = typed('company_name');
    if (!company) {
      toastError(NO_COMPANY, BRIEFLY);
      // The key has to equal the `name` of the field below, or the message would belong to none.
      return { company_name: NO_COMPANY };
    }
    const answer = await registerCompanyName(company, token ?? '');
    // Success alone is not enough: an account whose status isn't 'active' is not let in.
    if (!answer.success || answer.status !== 'active') {
      toastError('Failed to register company', BRIEFLY);
      return errorsOf(answer);
    }
    if (!(await enter(answer, { redirect: '/' }))) return {};
    toastSuccess('Register successfully!', BRIEFLY);
    return 'done';
  }

  // Undefined is not caught here, as it means that the account is still being confirmed; the form
  // is drawn meanwhile.
  if (token === null) {
    return (
      <EntryCard title={TITLE} intro="There is no registration to complete here.">
        <Link to="/register" className="tlm-btn btn-primary btn-lg">
          Create an Account
        </Link>
        <Link to="/login" className="tlm-btn btn-secondary btn-lg">
          Sign In
        </Link>
      </EntryCard>
    );
  }
  return (
    <EntryForm
      title={TITLE}
      intro={
        firstName ? (
          <>
            Hi, {firstName}! Just one more step to finish signing up or <Link to="/login">Login</Link> with different
            account.
          </>
        ) : (
          <>
            Already have an account? <Link to="/login">Sign In</Link>
          </>
        )
      }
      action="Finish Sign Up"
      onSubmit={nameCompany}
    >
      <EntryField
        label="Company"
        name="company_name"
        autoComplete="organization"
        isFocused
        placeholder="Enter Company Name"
      />
    </EntryForm>
  );
}
