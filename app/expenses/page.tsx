/** Where owners sort what the company spends, and bill clients for it. */
export default function ExpensesPage() {
  return (
    <main className="tlm-main flex flex-col gap-3">
      <h1 className="text-20 font-semibold">Expenses</h1>
    </main>
  );
}
