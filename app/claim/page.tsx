export default function ClaimPage() {
  return <main className="tlm-main" />;
}
