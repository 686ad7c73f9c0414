import { ToggleRow, type ToggleRowProps } from './toggle_row';

/** A setting that holds as soon as it is switched. */
export const SwitchRow = (props: ToggleRowProps) => <ToggleRow kind="switch" {...props} />;
