import type { Row } from '../report-records';

/** "1" courses, "2" assessments. */
export type TeamType = '1' | '2';

export interface OrgReportRow extends Row {
  /** "C1" or "A1": a bar of the chart. "C2" or "A2": the counts. "C3" or "A3": a master's name. */
  TableFlag: string;
  Name?: string;
  Value?: number;
  NoofAssignedUsers?: number;
  NoofcompletedUsers?: number;
}

export interface TeamPerformanceAnswer {
  Table: Row[] | null;
}

/** Something that a manager can narrow the team by, such as its departments. */
export interface ReportMasterField {
  KeyName: string;
  /** 1: which options there are depends on the choice in the field before. */
  HasParent: number | string;
  FilterCol: MasterOption[] | null;
}

export interface MasterOption {
  ID: number | string;
  Name: string;
  ParentID?: number | string | null;
}
