export default function ClientPipelinePage() {
  return <main className="tlm-main" />;
}
