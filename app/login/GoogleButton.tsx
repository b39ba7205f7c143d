import { useEffect } from 'react';
import { forgetGoogle, leaveForGoogle } from '#components/entry/googleSignIn.ts';
import type { SignInIntent } from '#core/navigation/placeAfterSignIn.ts';

/** Leaves the page for Google, which sends the person back to `/google-auth-success`. */
export function GoogleButton({ intent }: { readonly intent: SignInIntent }) {
  useEffect(() => {
    forgetGoogle();
    window.addEventListener('pageshow', forgetGoogle); // back by the browser's button, which may keep the page as it was
    return () => window.removeEventListener('pageshow', forgetGoogle);
  }, []);
  return (
    <button type="button" className="tlm-btn btn-lg bg-[#4285f4] text-white" onClick={() => leaveForGoogle(intent)}>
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
