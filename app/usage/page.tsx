export default function AiUsagePage() {
  return null;
}
