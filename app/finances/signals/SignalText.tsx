/** A sentence that the server wrote. */
export const SignalText = ({ children }: { readonly children: string }) => <>{children}</>;
