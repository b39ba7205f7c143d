export default function NewCompanyModal() {
  return null;
}
