export default function ClientsPage() {
  return <main className="tlm-main" />;
}
