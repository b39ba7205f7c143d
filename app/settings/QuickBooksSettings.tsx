import { QuickBooksPanel } from '#components/quickbooks/QuickBooksPanel.tsx';

export default function QuickBooksSettings() {
  return (
    <section className="tlm-card p-4 md:p-6">
      <h2 className="mb-1 text-16 font-semibold">QuickBooks Integration</h2>
      <p className="mb-3 text-12 leading-[18px] text-ink-3">
        Connect your QuickBooks Online account to sync invoices and receive payment updates automatically.
      </p>
      <QuickBooksPanel />
    </section>
  );
}
