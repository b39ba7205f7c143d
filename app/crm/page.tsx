export default function CrmPage() {
  return <main className="tlm-main" />;
}
