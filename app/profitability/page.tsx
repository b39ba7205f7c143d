export default function ProfitabilityPage() {
  return <h1>Profitability</h1>;
}
