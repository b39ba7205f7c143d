/** The address of somebody; long ones are whole in the tooltip. */
export function EmailText({ email }: { readonly email: string | null }) {
  return (
    <span
      className="block truncate text-ink-2 max-md:pl-9 max-md:text-12 max-md:whitespace-normal"
      title={email || undefined}
    >
      {email || 'N/A'}
    </span>
  );
}
