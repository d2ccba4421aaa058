import type { RightsRow } from './replies';

export interface PageRights {
  menuStructureID: number;
  allowEdit: boolean;
  allowView: boolean;
  allowDelete: boolean;
}

/** Any row can grant a right; the right to edit includes the right to view. */
export function pageRights(rows: [RightsRow, ...RightsRow[]]): PageRights {
  const granted = (right: 'allowEdit' | 'allowView' | 'allowDelete') =>
    rows.some((row) => Number(row[right]) === 1);
  const allowEdit = granted('allowEdit');
  return {
    menuStructureID: Number(rows[0].menuStructureID),
    allowEdit,
    allowView: allowEdit || granted('allowView'),
    allowDelete: granted('allowDelete'),
  };
}
