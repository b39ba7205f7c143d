import type { ComponentProps } from 'react';

type RadioInputProps = Omit<ComponentProps<'input'>, 'type'>;

export function RadioInput({ className = '', children: _ignored, ...others }: RadioInputProps) {
  return <input {...others} type="radio" className={`tlm-radio ${className}`} />;
}
