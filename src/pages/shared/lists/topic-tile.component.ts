import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { TopicRecord } from '@/core/learning/courses/course-record';
import type { TopicProgress } from './topics';

export interface Tile {
  topic: TopicRecord;
  /** Its place in the list, which gives it its colour. */
  at: number;
  /** From the page that shows the tile: see `wayInto`. */
  link: string[];
  /** The catalogue, which is the same for everybody, has none. */
  progress?: TopicProgress;
  /** How much of it opens without a network. */
  onPhone?: number;
}

const colours = ['bg_one', 'bg_two', 'bg_three', 'bg_four'];

/** A topic as a tile that leads into it. */
@Component({
  selector: 'app-topic-tile',
  imports: [RouterLink, TranslatePipe],
  template: `
    <div class="what">
      <h2 class="m-portlet__head-text">
        <a [routerLink]="tile().link"
          ><bdi>{{ tile().topic.Topic_Name }}</bdi></a
        >
      </h2>
      <p class="m-portlet__body small quiet">
        <bdi>{{ tile().topic.Topic_Description }}</bdi>
      </p>
    </div>
    @if (tile().progress; as progress) {
      <div class="progress small">
        <div class="bar good">
          <i [style.width.%]="(progress.done / progress.total) * 100"></i>
        </div>
        {{ 'DONE_OF' | translate: { done: progress.done, total: progress.total } }}
        @if (tile().onPhone; as count) {
          · {{ 'COUNT_ON_THIS_PHONE' | translate: { count } }}
        }
      </div>
    }
  `,
  styleUrls: ['./list-card.css', './topic-tile.component.css'],
  host: { class: 'topic_boxes', '[class]': 'colours[tile().at % colours.length]' },
})
export class TopicTileComponent {
  readonly tile = input.required<Tile>();
  protected readonly colours = colours;
}
