export default function PayablePage() {
  return <h1>Payable</h1>;
}
