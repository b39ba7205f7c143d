export default function ContractsPage() {
  return <h1>Contracts</h1>;
}
