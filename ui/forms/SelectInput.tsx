import type { ComponentProps } from 'react';

interface SelectInputProps extends Omit<ComponentProps<'select'>, 'size'> {
  readonly size?: 'sm' | 'md' | 'lg';
}

export function SelectInput({ size = 'md', className = '', ...others }: SelectInputProps) {
  return <select {...others} className={`tlm-form-input tlm-select input-${size} ${className}`} />;
}
