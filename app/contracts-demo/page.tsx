export default function ContractsDemoPage() {
  return <h1>Contract Progress — Visual Variants</h1>;
}
