import { restUrl } from '#core/api/restUrl.ts';

interface GoogleButtonProps {
  readonly redirect: string | null;
  /** The one that the person has just joined. */
  readonly company: string | undefined;
}

/** Leaves the page for Google, which sends the person back to `/google-auth-success`, and from there on to `redirect`. */
export function GoogleButton({ redirect, company = '' }: GoogleButtonProps) {
  function leave() {
    sessionStorage.setItem('redirectAfterGoogle', redirect ?? '');
    sessionStorage.setItem('companyAfterGoogle', company);
    location.assign(restUrl('google_oauth'));
  }
  return (
    <button type="button" className="tlm-btn btn-lg bg-[#4285f4] text-white" onClick={leave}>
      <svg
        width="18"
        height="18"
        viewBox="0 0 18 18"
        fill="none"
        stroke="currentColor"
        strokeWidth="2.4"
        aria-hidden="true"
      >
        <path d="M14.6 4.7A7 7 0 1 0 16 9H9.4" />
      </svg>
      Continue with Google
    </button>
  );
}
