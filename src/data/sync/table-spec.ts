export type ColumnType = 'text' | 'real' | 'integer' | 'boolean' | 'json';

/** A data column; its name is also the name of the field on the wire. */
export type ColumnSpec = { readonly name: string; readonly type: ColumnType };

/**
 * The descriptor of one synced table, a constant of the feature that owns it. Table and column
 * names reach SQL only from such constants, never from input.
 */
export type TableSpec = {
  /** The word that names the table in operations and pulled changes ("dose_log"). */
  readonly entity: string;
  readonly table: string;
  readonly idColumn: string;
  readonly schemaVersion: number;
  /** The data columns in table order, without the id and the three sync columns. */
  readonly columns: readonly ColumnSpec[];
};
