export default function OfferingsPage() {
  return <h1>Offerings</h1>;
}
