import { Link2Off } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link, useMatch } from 'react-router';
import { InvoicePane } from '#components/invoices/detail/InvoicePane.tsx';
import { useInvoiceDocument } from '#components/invoices/document/useInvoiceDocument.ts';
import { getInvoiceByToken } from '#core/services/invoices.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastError } from '#ui/toasts/toasts.ts';

const GONE = 'This invoice link is no longer available.';

/** An invoice for whoever has its link, signed in or not. */
export default function SharedInvoicePage() {
  const token = useMatch('/clients/invoices/:token')?.params.token ?? '';
  const { data, failure, reload } = useRequest(token, async () => {
    const answer = refusalAsAnswer(await getInvoiceByToken(token), GONE);
    if (answer.success && answer.refusal) toastError(answer.refusal);
    return answer;
  });
  return (
    <main className="tlm-light min-h-[calc(100dvh-var(--app-top-offset,0px))] bg-surface">
      {data?.found ? (
        <SharedDocument key={token} token={token} />
      ) : (
        <Middle>
          {data ? (
            <>
              <Link2Off className="tlm-i size-6 stroke-[1.5] text-ink-3" />
              <h1 data-title="Invoice" className="text-14">
                {data.refusal}
              </h1>
            </>
          ) : failure ? (
            <FailureNotice onRetry={reload}>{failure}</FailureNotice>
          ) : (
            <Spinner size="xl" />
          )}
          <Link reloadDocument className="tlm-btn btn-secondary" to="/">
            Go Home
          </Link>
        </Middle>
      )}
    </main>
  );
}

const Middle = ({ children }: { readonly children: ReactNode }) => (
  <div className="grid min-h-[inherit] place-content-center justify-items-center gap-4 p-6 text-center">{children}</div>
);

function SharedDocument({ token }: { readonly token: string }) {
  const document = useInvoiceDocument({ token });
  return (
    <div className="mx-auto h-[calc(100dvh-var(--app-top-offset,0px))] max-w-[804px] print:h-auto print:max-w-none">
      <InvoicePane document={document} />
    </div>
  );
}
