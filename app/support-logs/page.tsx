export default function AssistantLogsPage() {
  return null;
}
