/** Where owners ask how the company is doing. */
export default function FinancesPage() {
  return (
    <main className="tlm-main flex flex-col gap-4">
      <h1 className="text-20 font-semibold">Finances</h1>
    </main>
  );
}
