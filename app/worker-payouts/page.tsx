export default function WorkerPayoutsPage() {
  return <h1>Worker Payouts</h1>;
}
